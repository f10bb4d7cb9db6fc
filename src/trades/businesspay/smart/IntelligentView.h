#pragma once

#include "businesspay/parts/PromotionScreen.h"
#include "businesspay/smart/Intelligent.h"
#include "forms/photos/PostTakePhotoController.h"
#include "screens/Keeping.h"

namespace velmora {

class AmountRow;
class CouponOptionItemComponent;
class TargetRow;
class ToggleSwitch;

// Makes or changes the smart promotion of one post, and switches one that exists on and off.
class IntelligentView : public Keeping<PromotionScreen> {
 public:
  explicit IntelligentView(const Promoted& post);

 private:
  QStringList unsaved() const override;
  void bringBack(const QStringList& kept);
  void addState();
  void addForm();
  void addPhoto();
  void addCoupons();
  void onSwitch();
  void showSwitch(bool isOn);
  void submit();
  void catchUp(const IntelligentEntry& now);
  bool isEdited() const override;
  // With what stands in the fields.
  IntelligentEntry written() const;
  QString picture() const;
  QString checkAmounts();
  QString checkPhoto();

  IntelligentEntry intelligendata;  // as it is stored, or was sent
  Edited<IntelligentEntry> edited_;
  std::shared_ptr<ToggleSwitch> intelligentstate;
  bool isOn_ = false;
  std::shared_ptr<AmountRow> onePriceInput, dayBudgetInput;
  std::shared_ptr<TargetRow> cateButtonGroup, loacalButtonGroup;
  std::shared_ptr<PostTakePhoto> photo_;
  std::optional<PostTakePhotoController> photoController_;
  QPropertyNotifier uploadWatch_;
  std::shared_ptr<CouponOptionItemComponent> inCoupon;
  CouponChoice sentCoupons_;  // with the last version
};

}  // namespace velmora

#pragma once

#include "businesspay/parts/PromotionScreen.h"
#include "businesspay/smart/Intelligent.h"
#include "forms/photos/PostTakePhotoController.h"

namespace velmora {

class AmountRow;
class CouponOptionItemComponent;
class TargetRow;
class ToggleSwitch;

// The screen for the smart promotion of one post, for which the merchant pays per click. It creates or changes the
// promotion, and switches an existing one on and off.
class IntelligentView : public PromotionScreen {
 public:
  explicit IntelligentView(const Promoted& post);

 private:
  void addState();
  void addForm();
  void addPhoto();
  void addCoupons();
  void onSwitch();
  void showSwitch(bool isOn);
  void useCoupons(const ReqCouponInfoVO& purpose, const CouponChoice& choice);
  void submit();
  void readAmounts();
  void catchUp(const IntelligentEntry& now);
  // Returns the promotion with the values that the form shows. Call it only if the form has a photo.
  IntelligentEntry written() const;
  std::shared_ptr<ImageCubeVO> photo() const;
  QString checkAmounts();
  QString checkPhoto();

  IntelligentEntry intelligendata;  // the promotion without the merchant's edits
  Edited<IntelligentEntry> edited_;
  std::shared_ptr<ToggleSwitch> intelligentstate;
  bool isOn_ = false;
  std::shared_ptr<AmountRow> onePriceInput, dayBudgetInput;
  std::shared_ptr<TargetRow> cateButtonGroup, loacalButtonGroup;
  std::shared_ptr<PostTakePhoto> photo_;
  std::optional<PostTakePhotoController> photoController_;
  QPropertyNotifier uploadWatch_;
  std::shared_ptr<CouponOptionItemComponent> inCoupon;
  QStringList spentCoupons_;
};

}  // namespace velmora

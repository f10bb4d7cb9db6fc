#pragma once

#include "car/promotion/CityGroupComponent.h"
#include "car/promotion/ClickPromotionScreen.h"
#include "events/VerificationEvent.h"
#include "ui/component/CheckBox.h"

namespace velmora {

class ClickPromotionAmountRow;

// The form on which a post's click promotion is set up, from the suggested prices, or changed if it has one.
class JingZhunView : public ClickPromotionScreen, public IClickPromotionForm {
 public:
  explicit JingZhunView(const MemberPost& post);

  void uploadJingZhunHandler() override;

 private:
  void addConsent();
  void show(const CpcEntry& entry) override;
  void catchUp(const CpcEntry& now);
  void suggest(int bidFen, int budgetFen);
  void offerCities();
  void addCity(const DispLocal& city);
  // What is wrong with the form, if anything.
  QString judge();
  ClickPromotionTerms terms() const;

  std::shared_ptr<ClickPromotionAmountRow> onePriceInput_, dayPriceInput_;
  std::shared_ptr<CityGroupComponent> cityGroup_;
  std::shared_ptr<CheckBox> sureBtn_;
  Edited<ClickPromotionTerms> wanted_;  // at first what the form has filled in
  bool isFilled_ = false;               // later reads leave alone what the dealer has chosen
};

}  // namespace velmora

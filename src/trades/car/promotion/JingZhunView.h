#pragma once

#include "car/promotion/CityGroupComponent.h"
#include "car/promotion/ClickPromotionScreen.h"
#include "events/VerificationEvent.h"
#include "ui/component/CheckBox.h"

namespace velmora {

class ClickPromotionAmountRow;

// The form that creates a post's click promotion, beginning with the suggested prices, or changes an existing one.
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
  // Returns the text about the first invalid input; empty if all is valid. Prices that the text is about are replaced
  // by the suggested ones.
  QString judge();
  ClickPromotionTerms terms() const;

  std::shared_ptr<ClickPromotionAmountRow> onePriceInput_, dayPriceInput_;
  std::shared_ptr<CityGroupComponent> cityGroup_;
  std::shared_ptr<CheckBox> sureBtn_;
  // Remembers the cities and prices that were loaded, and those that the dealer has sent since. By comparing them with
  // the input, the next change finds out what the dealer has edited.
  Edited<ClickPromotionTerms> wanted_;
  bool isFilled_ = false;  // whether the form was filled in; later reads then keep the dealer's input
};

}  // namespace velmora

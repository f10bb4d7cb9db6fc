#pragma once

#include "car/promotion/CityGroupComponent.h"
#include "car/promotion/JingZhunScreen.h"
#include "events/VerificationEvent.h"
#include "screens/Unsaved.h"
#include "ui/component/CheckBox.h"

namespace velmora {

class JingZhunAmountRow;

// The form on which a post's click promotion is set up, or changed if it has one. Either way it starts from the
// suggested prices.
class JingZhunView : public JingZhunScreen, public IJingZhunForm {
 public:
  explicit JingZhunView(const MemberPost& post);

  QString leaveQuestion() const override { return questionIf(isFilled_ && !isSame(filled_, terms())); }

  void uploadJingZhunHandler() override;

 private:
  void addConsent();
  void show(const CpcEntry& entry) override;
  void suggest(const CpcEntry& entry);
  void offerCities();
  void addCity(const DispLocal& city);
  // What is wrong with the form, if anything. The amounts that it is about fall back.
  QString judge();
  JingZhunTerms terms() const;
  static bool isSame(const JingZhunTerms& one, const JingZhunTerms& other);

  std::shared_ptr<JingZhunAmountRow> onePriceInput_, dayPriceInput_;
  std::shared_ptr<CityGroupComponent> cityGroup_;
  std::shared_ptr<CheckBox> sureBtn_;
  JingZhunTerms filled_;
  bool isFilled_ = false;  // later reads leave alone what the dealer has chosen
};

}  // namespace velmora

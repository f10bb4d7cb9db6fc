#pragma once

#include "crm/card/CRMField.h"
#include "model/CRMCustomerCardVO.h"
#include "screens/Screen.h"
#include "ui/component/TextInput.h"

namespace velmora {

// A function that receives the new follow-up (a note about a call or a meeting) when the merchant taps "保存". The
// follow-up is not stored yet: the function must add it to the card. Each card passes its own function, so that no
// other open card gets the follow-up.
using OnFollowUp = std::function<void(const CRMCustomerDiarieVO&)>;

namespace CRMCustomerEvents {
// Opens the form for a new follow-up, not a card as the name says.
inline constexpr Event<OnFollowUp> SHOW_CUSTOMERCARD_VIEW{"show_customer_customercard_view"};
}  // namespace CRMCustomerEvents

// The screen that creates a follow-up: its kind, its day and a few words.
class CRMAddFollowupView : public Screen {
 public:
  explicit CRMAddFollowupView(OnFollowUp saved);

 private:
  void chooseKind();
  void chooseDay();
  void showEntry();
  void save();

  const OnFollowUp saved_;
  CRMCustomerDiarieVO entry_;
  bool hasPickedDay_ = false;
  std::shared_ptr<CRMField> kind_, day_;
  std::shared_ptr<TextInput> content_;
};

}  // namespace velmora

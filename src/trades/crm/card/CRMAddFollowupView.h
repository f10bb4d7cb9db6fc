#pragma once

#include "crm/card/CRMField.h"
#include "model/CRMCustomerCardVO.h"
#include "screens/Screen.h"
#include "ui/component/TextInput.h"

namespace velmora {

// Takes the new entry. It belongs to the card that asked, whichever others are open.
using OnFollowUp = std::function<void(const CRMCustomerDiarieVO&)>;

namespace CRMCustomerEvents {
// It opens no card, but the form of a follow-up.
inline constexpr Event<OnFollowUp> SHOW_CUSTOMERCARD_VIEW{"show_customer_customercard_view"};
}  // namespace CRMCustomerEvents

// Makes one follow-up: its kind, its day and a few words.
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

#pragma once

#include "crm/card/CRMField.h"
#include "model/CRMCustomerCardVO.h"
#include "screens/Keeping.h"
#include "screens/Screen.h"
#include "screens/Unsaved.h"
#include "ui/component/TextInput.h"

namespace velmora {

// Takes the new entry. It belongs to the card that asked, whichever others are open.
using OnFollowUp = std::function<void(const CRMCustomerDiarieVO&)>;

namespace CRMCustomerEvents {
// It opens no card, but the form of a follow-up to the card of this name.
inline constexpr Event<QString, OnFollowUp> SHOW_CUSTOMERCARD_VIEW{"show_customer_customercard_view"};
}  // namespace CRMCustomerEvents

// Makes one follow-up: its kind, its day and a few words.
class CRMAddFollowupView : public Keeping<Screen> {
 public:
  CRMAddFollowupView(const QString& card, OnFollowUp saved);

  QString leaveQuestion() const override { return questionIf(entry_ != given_ || !content_->text().isEmpty()); }

 private:
  QStringList unsaved() const override;
  void chooseKind();
  void chooseDay();
  void showEntry();
  void save();

  const OnFollowUp saved_;
  CRMCustomerDiarieVO entry_, given_;
  std::shared_ptr<CRMField> kind_, day_;
  std::shared_ptr<TextInput> content_;
};

}  // namespace velmora

#pragma once

#include "screens/detail/DetailRows.h"
#include "ui/component/TextInput.h"
#include "utils/Money.h"

namespace velmora {

// A row into which yuan are typed. One that is left with more than two decimals says so.
class ClickPromotionAmountRow : public DetailRow {
 public:
  explicit ClickPromotionAmountRow(const QString& caption);

  // Nothing unless it is from 0.01 to 9999.99.
  std::optional<Money> amount() const;
  void setAmount(Money amount) { input_->setText(amount.text()); }
  void setSuggested(Money amount) { suggested_ = amount; }
  // An empty field takes what is suggested. What he has typed is his to mend.
  void fillIfEmpty() {
    if (input_->text().isEmpty()) input_->setText(suggested_.text());
  }

 private:
  bool hasTooManyDecimals() const;
  void onFocusOut(EventObject&);

  const std::shared_ptr<TextInput> input_;
  Money suggested_;
};

}  // namespace velmora

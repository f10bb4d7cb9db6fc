#pragma once

#include "screens/detail/DetailRows.h"
#include "ui/component/TextInput.h"
#include "utils/Money.h"

namespace velmora {

// A row where the dealer types an amount in yuan. If the amount has more than two decimals, the suggested amount
// replaces it when the field loses the focus. The form has to check for other faults, and to call reset() if it finds
// one: that shows the suggested amount, too.
class ClickPromotionAmountRow : public DetailRow {
 public:
  explicit ClickPromotionAmountRow(const QString& caption);

  // Returns nullopt unless the amount is from 0.01 to 9999.99, with two decimals at most.
  std::optional<Money> amount() const;
  void setAmount(Money amount) { input_->setText(amount.text()); }
  void setSuggested(Money amount) { suggested_ = amount; }
  void reset() { setAmount(suggested_); }

 private:
  bool hasTooManyDecimals() const;
  void onFocusOut(EventObject&);

  const std::shared_ptr<TextInput> input_;
  Money suggested_;
};

}  // namespace velmora

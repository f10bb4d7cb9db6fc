#pragma once

#include "screens/detail/DetailRows.h"
#include "ui/component/TextInput.h"
#include "utils/Money.h"

namespace velmora {

// A row into which yuan are typed. What is refused makes way for what is suggested, and so does, when the field is
// left, what has more than two decimals.
class ClickPromotionAmountRow : public DetailRow {
 public:
  explicit ClickPromotionAmountRow(const QString& caption);

  // Nothing unless it is from 0.01 to 9999.99.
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

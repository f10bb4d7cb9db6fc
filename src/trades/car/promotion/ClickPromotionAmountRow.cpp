/*
 * Lets the dealer type an amount and checks it at two points. Leaving the field replaces only an
 * amount with too many decimals, while amount() also rejects text that is no amount or is out of
 * range. setSuggested() should come before either path can call reset().
 */
#include "car/promotion/ClickPromotionAmountRow.h"

#include "runtime/Stage.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// In fen, a hundredth of a yuan: 999'999 is 9999.99 yuan.
constexpr Money LEAST_AMOUNT = Money::fromFen(1), MOST_AMOUNT = Money::fromFen(999'999);
constexpr int MOST_DECIMALS = 2, MOST_SIGNS = 10;
constexpr double AMOUNT_PADDING = 16;
constexpr QSizeF AMOUNT_FIELD{240, 68};
constexpr Style AMOUNT{
    .fontFamily = fonts::HELVETICA, .fontSize = 32, .fontColor = 0x40352D, .backgroundColor = 0xF5F2F0};

}  // namespace

ClickPromotionAmountRow::ClickPromotionAmountRow(const QString& caption)
    : DetailRow(caption), input_(add<TextInput>(AMOUNT, "0.01~9999.99")) {
  input_->setSize(AMOUNT_FIELD.width(), AMOUNT_FIELD.height());
  input_->setPaddingLeft(AMOUNT_PADDING);
  input_->setRestrict("0-9.");
  input_->setMaxChars(MOST_SIGNS);
  input_->setSoftKeyboardType(isIOS ? "punctuation" : "number");
  input_->addEventListener(Stage::FOCUS_OUT, listener(this, &ClickPromotionAmountRow::onFocusOut));
  add<Label>(styles::GrayLabel_30, "元");
}

std::optional<Money> ClickPromotionAmountRow::amount() const {
  const std::optional<Money> typed = Money::fromYuan(input_->text());
  // An empty optional compares as less than any value, so unreadable text fails the first test and
  // gives nullopt.
  return typed >= LEAST_AMOUNT && typed <= MOST_AMOUNT && !hasTooManyDecimals() ? typed : std::nullopt;
}

bool ClickPromotionAmountRow::hasTooManyDecimals() const {
  // Counts all signs after the first point: "12.345" has three, which is too many, and "12" has
  // none.
  return input_->text().section('.', 1).size() > MOST_DECIMALS;
}

void ClickPromotionAmountRow::onFocusOut(EventObject&) {
  if (!hasTooManyDecimals()) return;
  showWarning("请输入合法金额，0.01-9999.99");
  reset();
}

}  // namespace velmora

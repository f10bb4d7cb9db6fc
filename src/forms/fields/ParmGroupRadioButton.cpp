/*
 * Keeps two check boxes in step so that they act as one choice, held as text in value_. Both
 * setDefaultValue() and taps end in choose(), while mouseChildren also serves as the lock that
 * bringBack() obeys.
 */
#include "forms/fields/ParmGroupRadioButton.h"

#include "ui/styles/views/CheckBoxStyles.h"

namespace velmora {
namespace {

constexpr double BOX_GAP = 30;

}  // namespace

ParmGroupRadioButton::ParmGroupRadioButton()
    : personal_(add<CheckBox>(views::CheckBoxStyle, "个人")), seller_(add<CheckBox>(views::CheckBoxStyle, "商家")) {
  setGap(BOX_GAP);
  for (const auto& box : {personal_, seller_})
    box->addEventListener(EventObject::CHANGE, listener(this, &ParmGroupRadioButton::onTap));
}

void ParmGroupRadioButton::setDefaultValue(const QString& value) {
  // A repeated value changes nothing. A value other than the two constants is stored, but the
  // ticks stay as they are.
  if (std::exchange(value_, value) == value || (value != PERSONAL && value != SELLER)) return;
  choose(value);
  mouseChildren = value == PERSONAL;
}

void ParmGroupRadioButton::bringBack(const QString& choice) {
  if (mouseChildren) choose(choice);
}

void ParmGroupRadioButton::onTap(EventObject& event) {
  // Unticking a box ticks the other one: if a tap clears personal_, isSeller becomes true.
  const bool isSeller = event.currentTarget() == seller_.get() ? seller_->selected() : !personal_->selected();
  choose(isSeller ? SELLER : PERSONAL);
}

void ParmGroupRadioButton::choose(const QString& value) {
  personal_->setSelected(value == PERSONAL);
  seller_->setSelected(value == SELLER);
  value_ = value;
}

}  // namespace velmora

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
  if (std::exchange(value_, value) == value || (value != PERSONAL && value != SELLER)) return;
  choose(value == SELLER);
  mouseChildren = value == PERSONAL;
}

void ParmGroupRadioButton::onTap(EventObject& event) {
  choose(event.currentTarget() == seller_.get() ? seller_->selected() : !personal_->selected());
}

void ParmGroupRadioButton::choose(bool seller) {
  personal_->setSelected(!seller);
  seller_->setSelected(seller);
  value_ = seller ? SELLER : PERSONAL;
}

}  // namespace velmora

#pragma once

#include "forms/builder/IParm.h"
#include "ui/component/CheckBox.h"
#include "ui/component/Group.h"

namespace velmora {

// Two boxes that say who posts: a private person or a merchant. If the form changes the choice to "merchant", they
// ignore taps from then on.
class ParmGroupRadioButton : public HGroup, public IParm {
 public:
  static constexpr char PERSONAL[] = "0", SELLER[] = "1";

  ParmGroupRadioButton();

  QString defaultValue() const override { return value_; }
  void setDefaultValue(const QString& value) override;
  // Ticks the box that was ticked in a draft; an empty text unticks both. Does nothing once the form has set SELLER by
  // setDefaultValue(), because the app then knows that the user is a merchant.
  void bringBack(const QString& choice);

 private:
  void onTap(EventObject& event);
  void choose(const QString& value);

  const std::shared_ptr<CheckBox> personal_, seller_;
  QString value_;
};

}  // namespace velmora

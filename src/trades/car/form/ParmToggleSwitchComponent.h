#pragma once

#include "forms/builder/IParm.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// A switch for yes or no. The template defines the field's value for each position.
class ParmToggleSwitchComponent : public ToggleSwitch, public IParm {
 public:
  ParmToggleSwitchComponent();

  // Sets the switch and the field's value. The value is set even if the switch is in that position already.
  void select(bool on);

  QString defaultValue() const override { return value_; }
  // Stores any value, and turns the switch to the position with this value. If neither position has it, the switch
  // stays.
  void setDefaultValue(const QString& value) override;
  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override;

 private:
  QString selectedValue_, unselectedValue_, value_;
};

}  // namespace velmora

#pragma once

#include "forms/builder/IParm.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// A field for yes or no. The template names the value of each.
class ParmToggleSwitchComponent : public ToggleSwitch, public IParm {
 public:
  ParmToggleSwitchComponent();

  // Also where the switch stands so already, the field takes that value.
  void select(bool on);

  QString defaultValue() const override { return value_; }
  // Any other value than its two is kept, and leaves the switch where it is.
  void setDefaultValue(const QString& value) override;
  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override;

 private:
  QString selectedValue_, unselectedValue_, value_;
};

}  // namespace velmora

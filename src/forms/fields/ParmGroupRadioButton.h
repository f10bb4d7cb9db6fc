#pragma once

#include "forms/builder/IParm.h"
#include "ui/component/CheckBox.h"
#include "ui/component/Group.h"

namespace velmora {

// Who posts: a private person or a merchant. Once the form has set it to a merchant it takes no taps.
class ParmGroupRadioButton : public HGroup, public IParm {
 public:
  static constexpr char PERSONAL[] = "0", SELLER[] = "1";

  ParmGroupRadioButton();

  QString defaultValue() const override { return value_; }
  void setDefaultValue(const QString& value) override;
  // What he has chosen himself, and can change; empty while nobody knows.
  void bringBack(const QString& choice);

 private:
  void onTap(EventObject& event);
  void choose(const QString& value);

  const std::shared_ptr<CheckBox> personal_, seller_;
  QString value_;
};

}  // namespace velmora

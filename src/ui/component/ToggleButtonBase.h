#pragma once

#include "ui/component/Button.h"

namespace velmora {

// A button that stays down after a tap, until it is tapped again. Each tap sends EventObject::CHANGE; setSelected()
// does not. Disabling the button deselects it, and it then ignores taps.
class ToggleButtonBase : public Button {
 public:
  ToggleButtonBase();
  explicit ToggleButtonBase(const Style& style, const QString& text = {}) : ToggleButtonBase() {
    setStyle(style);
    setText(text);
  }

  bool selected() const { return state() == BUTTON_DOWN; }
  void setSelected(bool selected);

 protected:
  void commitProperties() override;
  void mouseEventHandler(TouchEvent&) override {}

 private:
  void onClick(TouchEvent& event);
};

// A toggle whose caption has a style for each state: textStyle and, while selected, textDownStyle.
class ToggleButton : public ToggleButtonBase {
 public:
  using ToggleButtonBase::ToggleButtonBase;
  void setState(const QString& state) override;

 protected:
  void commitProperties() override;
};

}  // namespace velmora

#pragma once

#include "runtime/Tween.h"
#include "ui/component/Component.h"

namespace velmora {

// An on/off slider. Each change, by a tap or by code, sends EventObject::CHANGE.
class ToggleSwitch : public Component {
 public:
  ToggleSwitch();

  bool selected() const { return selected_; }
  void setSelected(bool selected);

  // The knob, and its x while the switch is off and on. A subclass with a look of its own sets them in
  // drawBackground(), after a call of ToggleSwitch::drawBackground(), which also moves the knob.
  const std::shared_ptr<Element> thumb = std::make_shared<Element>();
  double thumbMinX = 0, thumbMaxX = 0;

 protected:
  void createChildren() override;
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  void onClick(TouchEvent&) { setSelected(!selected_); }
  void moveThumb();
  double thumbX() const { return selected_ ? thumbMaxX : thumbMinX; }

  bool selected_ = false;
  Tween slide_;
};

}  // namespace velmora

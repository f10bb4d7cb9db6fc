#pragma once

#include "ui/component/Button.h"

namespace velmora {

// A row with a line along its bottom. The row is darker while a finger is on it, unless the finger is on a button.
template <class Base>
class Pressable : public Base {
 protected:
  static constexpr QRgb PLAIN = 0xFFFFFF, TINTED = 0xF5F1EB, PRESSED = 0xE0DBD7, LINE = 0xCCC5C0;

  template <class... Given>
  explicit Pressable(Given... given) : Base(given...) {
    for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
      this->addEventListener(type, [this](EventObject& touch) {
        pressed_ = touch.type() == QLatin1String(TouchEvent::DOWN) && !dynamic_cast<ButtonBase*>(touch.target());
        this->invalidateDisplayList();
      });
  }

  bool pressed() const { return pressed_ && this->mouseEnabled; }
  // Paints the background, and the line along the bottom, which begins at `lineLeft`. Call it in drawBackground().
  void drawGround(QRgb color, double lineLeft) {
    Graphics& graphics = this->graphics();
    graphics.drawGround(this->width(), this->height(), pressed() ? PRESSED : color);
    graphics.beginFill(LINE);
    graphics.drawRect(lineLeft, this->height() - 1, this->width() - lineLeft, 1);
  }

 private:
  bool pressed_ = false;
};

}  // namespace velmora

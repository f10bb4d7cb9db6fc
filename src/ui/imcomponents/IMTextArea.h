#pragma once

#include "runtime/TextField.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The multi-line text area of the older kit of widgets (ui/imcomponents; the newer kit is ui/component). It has no
// border of its own.
class IMTextArea : public IIMComponent<TextField> {
 public:
  IMTextArea() : IIMComponent<TextField>(MANY_LINES) {}

  void im_FontSize(int size) { change(&TextStyle::sizePx, size); }
  void im_FontColor(QRgb color) { change(&TextStyle::color, 0xff000000 | color); }

 private:
  template <class Value>
  void change(Value TextStyle::*field, std::type_identity_t<Value> value) {
    TextStyle changed = style();
    changed.*field = value;
    setStyle(changed);
  }
};

}  // namespace velmora

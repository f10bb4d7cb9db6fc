#pragma once

#include "runtime/Stage.h"
#include "runtime/TextField.h"

namespace velmora {

// The text field inside a TextInput. If leavesWithKeyboard is true, the field loses the focus when the user closes the
// soft keyboard.
class IMScrollableStageText : public TextField {
 public:
  IMScrollableStageText() {
    addEventListener(Stage::SOFT_KEYBOARD_DEACTIVATE, listener(this, &IMScrollableStageText::onKeyboardHidden));
  }

  bool leavesWithKeyboard = true;

 private:
  void onKeyboardHidden(EventObject&) {
    if (leavesWithKeyboard && focused()) stage()->setFocus(nullptr);
  }
};

}  // namespace velmora

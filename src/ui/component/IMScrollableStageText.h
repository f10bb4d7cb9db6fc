#pragma once

#include "runtime/Stage.h"
#include "runtime/TextField.h"

namespace velmora {

// The text of a toolkit TextInput. It lets the focus go when the user puts the soft keyboard away; the coming and going
// of the keyboard is sent from it and bubbles, so that a screen can move its content.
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

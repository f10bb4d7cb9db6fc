#pragma once

#include "runtime/Element.h"

namespace velmora {

// A speech bubble: a rounded body with a tail at its lower corner. It remembers nothing.
class IMChatBubble : public Element {
 public:
  // The width counts the tail.
  void drawBubble(bool tailLeft, QRgb color, double width, double height, double radius, double tail);
};

}  // namespace velmora

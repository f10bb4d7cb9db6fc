#pragma once

#include "runtime/Element.h"

namespace velmora {

// A speech bubble: a rounded body with a tail at its lower corner. Draw it again when its size or colour changes.
class IMChatBubble : public Element {
 public:
  // The width includes the tail.
  void drawBubble(bool tailLeft, QRgb color, double width, double height, double radius, double tail);
};

}  // namespace velmora

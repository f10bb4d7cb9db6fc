#pragma once

#include "runtime/Element.h"

namespace velmora {

// What is not shown takes no room either.
inline void setShown(Element& part, bool shown) {
  part.setVisible(shown);
  part.setIncludeInLayout(shown);
}

}  // namespace velmora

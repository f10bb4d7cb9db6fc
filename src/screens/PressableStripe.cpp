/*
 * Sets up a full-width stripe of the given height that runs one callback when tapped, and leaves
 * the layout while hidden.
 */
#include "screens/PressableStripe.h"

namespace velmora {

PressableStripe::PressableStripe(double height, std::function<void()> tapped) {
  mouseChildren = false;
  fillWidth(height);
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject&) { tapped(); });
}

void PressableStripe::setVisible(bool visible) {
  Group::setVisible(visible);
  setIncludeInLayout(visible);
}

}  // namespace velmora

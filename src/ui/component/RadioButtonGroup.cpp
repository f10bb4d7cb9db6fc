/*
 * Turns a tap anywhere on the group into a selection by testing the toggles' bounds itself, then
 * passes the index to setSelectedIndex(), which tap and code share.
 */
#include "ui/component/RadioButtonGroup.h"

namespace velmora {

RadioButtonGroup::RadioButtonGroup() {
  addEventListener(TouchEvent::CLICK, listener(this, &RadioButtonGroup::onClick));
}

// Gives null for an index out of range and for a child that is no toggle, so callers may pass any
// index.
std::shared_ptr<ToggleButtonBase> RadioButtonGroup::toggleAt(int index) const {
  return index < 0 || index >= numChildren() ? nullptr : std::dynamic_pointer_cast<ToggleButtonBase>(childAt(index));
}

// Toggles take no taps themselves. Only the group selects them, so that a second tap does not deselect the selected
// one.
void RadioButtonGroup::childrenChanged() {
  Group::childrenChanged();
  for (int i = 0; i < numChildren(); ++i)
    if (const auto toggle = toggleAt(i)) toggle->mouseEnabled = false;
}

void RadioButtonGroup::onClick(TouchEvent& event) {
  // Goes from the last child to the first: where two toggles overlap, the later one gets the tap.
  for (int i = numChildren() - 1; i >= 0; --i) {
    const auto toggle = toggleAt(i);
    if (!toggle || !toggle->visible() || toggle->disable()) continue;
    if (QRectF(0, 0, toggle->width(), toggle->height()).contains(toggle->fromStage(event.at())))
      return setSelectedIndex(i);
  }
}

void RadioButtonGroup::setSelectedIndex(int index) {
  const auto chosen = toggleAt(index);
  if (!chosen || chosen->selected()) return;
  for (int i = 0; i < numChildren(); ++i)
    if (const auto toggle = toggleAt(i)) toggle->setSelected(toggle == chosen);
  // Stored before the event goes out, so that listeners read the new index.
  selectedIndex_ = index;
  dispatchEvent(EventObject(EventObject::CHANGE));
}

}  // namespace velmora

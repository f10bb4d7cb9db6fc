#include "ui/component/ToggleSwitch.h"

#include "runtime/Frames.h"

namespace velmora {

ToggleSwitch::ToggleSwitch() {
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, listener(this, &ToggleSwitch::onClick));
}

void ToggleSwitch::createChildren() {
  Component::createChildren();
  addChild(thumb);
}

void ToggleSwitch::setSelected(bool selected) {
  if (std::exchange(selected_, selected) == selected) return;
  invalidateDisplayList();
  dispatchEvent(EventObject(EventObject::CHANGE));
}

void ToggleSwitch::measure() {
  setMeasuredSize(100, 60);
}

void ToggleSwitch::drawBackground(double width, double height) {
  Component::drawBackground(width, height);
  const double radius = std::floor(height / 2);
  graphics().drawRoundGround(width, height, 2 * radius, selected_ ? 0xFFAF24 : 0xDAD5D1);
  thumb->graphics().clear();
  thumb->graphics().beginFill(0xFFFFFF);
  thumb->graphics().drawCircle(0, 0, radius - 2);
  thumbMinX = 1 + radius;
  thumbMaxX = width - 1 - radius;
  Frames::next(bound([this] { moveThumb(); }));
}

// Slides the knob to the side for on or off. If the knob is still sliding, lets it finish. At the end, the knob jumps
// to the other side if the switch has changed meanwhile.
void ToggleSwitch::moveThumb() {
  thumb->setY(height() / 2);
  if (slide_.running()) return;
  slide_.run(
      thumb->x(), thumbX(), {0.15}, [this](double x) { thumb->setX(x); }, [this] { thumb->setX(thumbX()); });
}

}  // namespace velmora

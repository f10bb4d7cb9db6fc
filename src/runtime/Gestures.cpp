/*
 * Turns the touches on an element into gesture events. The base class listens for them, remembers
 * where and when the finger went down, and passes each step to begin(), moved() and end(). The
 * derived classes judge the movement there and report it with send(). The element is held weakly,
 * so a gesture does not keep it alive.
 */
#include "runtime/Gestures.h"

#include "runtime/Guard.h"
#include "runtime/Stage.h"

namespace velmora {

Gesture::Gesture(Element* target) : target_(std::static_pointer_cast<Element>(target->weak_from_this().lock())) {
  // No shared_ptr owns an element in its constructor yet, so create gestures in createChildren() at the earliest.
  if (target_.expired()) throw Error("a gesture needs an element that is already held");
  setEnabled(true);
}

Gesture::~Gesture() {
  listen(false);
}

std::shared_ptr<Element> Gesture::target() const {
  return target_.lock();
}

void Gesture::setEnabled(bool enabled) {
  if (std::exchange(enabled_, enabled) == enabled) return;
  // Forget a touch under way: after enabling again, its remaining moves and its end are ignored
  // until the next DOWN.
  down_ = false;
  listen(enabled);
}

void Gesture::listen(bool on) {
  const auto element = target();
  if (!element) return;
  for (const char* type : {TouchEvent::DOWN, TouchEvent::MOVE, TouchEvent::UP})
    on ? element->addEventListener(type, listener(this, &Gesture::onTouch))
       : element->removeEventListener(type, listener(this, &Gesture::onTouch));
}

// A MOVE without a DOWN before it also reaches the last branch, but does nothing there because
// down_ is false.
void Gesture::onTouch(TouchEvent& event) {
  if (event.type() == QLatin1String(TouchEvent::DOWN)) {
    down_ = true;
    start = event.at();
    startTicks = Clock::instance().ticks();
    begin(start);
  } else if (down_ && event.type() == QLatin1String(TouchEvent::MOVE)) {
    moved(event.at());
  } else if (std::exchange(down_, false)) {
    end(event.at());
  }
}

void Gesture::send(const GestureEvent& event) {
  // Dispatching writes the target and the flags into the event, so it needs a copy that can be
  // changed.
  GestureEvent copy = event;
  if (const auto element = target()) element->dispatchEvent(copy);
}

// With the default limits, a way of (60, -20) in 40 ms is a swipe: its length is 60, its velocity
// 1.5, and offsetX becomes 60. The same way in 80 ms is too slow, at 0.75.
void SwipeGesture::end(const QPointF& at) {
  const QPointF way = at - start;
  const bool across = std::abs(way.x()) >= std::abs(way.y());
  const double length = std::max(std::abs(way.x()), std::abs(way.y()));
  const double time = double(std::max<qint64>(1, Clock::instance().ticks() - startTicks));
  if (length < minOffset_ || length / time < minVelocity_) return;
  send(GestureEvent(SWIPE, start, across ? way.x() : 0));
}

void TapGesture::end(const QPointF& at) {
  // Only the distance between start and end counts, not the way between them or the time.
  if (QLineF(start, at).length() < Stage::SLOP) send(GestureEvent(TAP, at));
}

void LongPressGesture::begin(const QPointF& at) {
  timer_.start(milliseconds_, [this, at] {
    const auto element = target();
    if (!element || !element->stage() || !element->stage()->takeTouch(element.get())) return;
    send(GestureEvent(LONG_PRESS, at));
  });
}

void LongPressGesture::moved(const QPointF& at) {
  // Coming back to the start does not help: the timer starts again only at the next DOWN.
  if (QLineF(start, at).length() >= Stage::SLOP) timer_.stop();
}

}  // namespace velmora

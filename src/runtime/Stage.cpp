#include "runtime/Stage.h"

#include "runtime/Frames.h"
#include "runtime/Guard.h"
#include "runtime/UserInput.h"
#include "runtime/UserInputState.h"

namespace velmora {
namespace {

void send(const std::shared_ptr<Element>& to, TouchEvent&& event) {
  if (event.type() == QLatin1String(TouchEvent::DOWN)) userInput.mayBeTapped = to;
  if (event.type() == QLatin1String(TouchEvent::UP) || event.type() == QLatin1String(TouchEvent::OUT))
    userInput.mayBeTapped.reset();
  const QScopedValueRollback hand(userInput.isHandling, true);
  guarded("touch", [&] { to->dispatchEvent(event); });
}

}  // namespace

Stage::Stage(double width, double height) {
  name = "stage";
  stage_ = this;
  frames_ = Frames::render([this] { frame(); });
  setSize(width, height);
}

Stage::~Stage() {
  userInput.tappedAt = -UserInputState::QUESTION_MS;
  clearTouch();
  while (numChildren()) removeChild(childAt(numChildren() - 1).get());
  stage_ = nullptr;
}

void Stage::schedulePaint() {
  if (!std::exchange(dirty_, true)) Frames::request();
}

void Stage::frame() {
  validate();
  if (!dirty_) return;
  beforeFrame_.call();
  dirty_ = false;
  if (damage_.survey(*this) && changed_) changed_();
}

QRegion Stage::takeChanges() {
  damage_.survey(*this);
  return damage_.take();
}

void Stage::paintPixels(QPainter& painter, const QRect& part) {
  painter.save();
  painter.setClipRect(part);
  if (!footprint_.opaque.contains(part)) painter.fillRect(part, Qt::white);
  painter.scale(pixelsPerUnit(), pixelsPerUnit());
  render(painter, part);
  painter.restore();
}

QImage Stage::picture() {
  validate();
  return snapshot();
}

std::shared_ptr<Element> Stage::elementAt(const QPointF& at) {
  Element* const found = hit(at);
  return found && found != this ? std::static_pointer_cast<Element>(found->shared_from_this()) : nullptr;
}

// Whether the touch is still on the pressed element. A small movement onto a neighbour does not count, since fingers
// tremble during a tap.
bool Stage::isOn(const Element& pressed, const QPointF& at) {
  return QLineF(at, downAt_).length() < SLOP || pressed.contains(hit(at));
}

// Whether a touch would still reach the pressed element, which may have been covered or disabled since.
bool Stage::isReached(const Element& pressed) {
  return pressed.stage() == this && pressed.contains(hit(pressed.toStage(downInside_)));
}

void Stage::touchDown(const QPointF& at) {
  const QScopedValueRollback aged(userInput.age, std::exchange(userInput.nextAge, 0));
  ++userInput.actionCount;
  clearTouch();
  const auto meant = userInput.lastTapped.lock();
  const bool isThere = meant && meant.get() == hit(downAt_);
  const bool tapsOn = QLineF(at, std::exchange(downAt_, at)).length() < DRAG;
  pressed_ = elementAt(at);
  const auto question = userInput.asking.lock();
  const bool isAsked = question && (question == meant || question->contains(pressed_.get()));
  // `tapGuardMs` gives the user time to see a new element. It does not apply to the element that received the tap
  // before the last tap, since the user knows this element. Example: a button has opened an alert, a tap has closed the
  // alert, and the user taps the button again.
  const int unseenMs = pressed_ && pressed_ != userInput.tappedBefore.lock() ? pressed_->tapGuardMs : 0;
  const int pause = std::max(isAsked ? UserInputState::QUESTION_MS : REACTION_MS, unseenMs);
  userInput.isStray =
      tapsOn && !isThere && pressed_ != meant && Clock::instance().ticks() - userInput.age - userInput.tappedAt < pause;
  inside_ = pressed_ != nullptr;
  if (const auto to = pressed_) {
    downInside_ = to->fromStage(at);
    send(to, TouchEvent(TouchEvent::DOWN, at));
  }
}

void Stage::touchMove(const QPointF& at) {
  if (const auto taker = taker_) return send(taker, TouchEvent(TouchEvent::MOVE, at));
  const auto pressed = pressed_;
  if (!pressed) return;
  send(pressed, TouchEvent(TouchEvent::MOVE, at));
  if (taker_ || pressed != pressed_) return;
  const bool inside = isOn(*pressed, at);
  if (inside_ && !inside) send(pressed, TouchEvent(TouchEvent::OUT, at));
  inside_ = inside_ && inside;
}

void Stage::touchUp(const QPointF& at) {
  const auto pressed = std::exchange(pressed_, nullptr);
  const auto taker = std::exchange(taker_, nullptr);
  const bool isTap = (!taker || taker == pressed) && QLineF(at, downAt_).length() < DRAG;
  const auto noted =
      qScopeGuard([isTap] { userInput.tappedAt = isTap ? Clock::instance().ticks() : userInput.tappedAt; });
  if (taker) return send(taker, TouchEvent(TouchEvent::UP, at));
  if (!pressed) return;
  const bool tapped = isTap && inside_ && isOn(*pressed, at) && isReached(*pressed);
  send(pressed, TouchEvent(TouchEvent::UP, at));
  if (!tapped || pressed->stage() != this || userInput.isStray) return;
  userInput.tappedBefore = std::exchange(userInput.lastTapped, pressed);
  send(pressed, TouchEvent(TouchEvent::CLICK, at));
}

void Stage::wheel(const QPointF& at, double delta) {
  if (const auto to = elementAt(at)) send(to, TouchEvent(TouchEvent::WHEEL, at, delta));
}

void Stage::tap(const QPointF& at) {
  validate();
  touchDown(at);
  touchUp(at);
}

bool Stage::pressKey(KeyEvent::Key key) {
  ++userInput.actionCount;
  KeyEvent event(key);
  bool taken = false;
  const QScopedValueRollback hand(userInput.isHandling, true);
  guarded("key", [&] { taken = !dispatchEvent(event); });
  return taken;
}

bool Stage::takeTouch(Element* element) {
  if (taker_) return taker_.get() == element;
  if (!pressed_) return false;
  const auto pressed = pressed_;
  taker_ = std::static_pointer_cast<Element>(element->shared_from_this());
  if (pressed.get() != element && inside_) send(pressed, TouchEvent(TouchEvent::OUT, downAt_));
  return true;
}

void Stage::setFocus(Element* element) {
  if (element && !contains(element)) return;  // the element may just be leaving the stage
  const auto former = focus_.lock();
  if (former.get() == element) return;
  focus_ = element ? std::static_pointer_cast<Element>(element->weak_from_this().lock()) : nullptr;
  if (former) former->dispatchEvent(EventObject(FOCUS_OUT));
  if (const auto now = focus_.lock(); now && now.get() == element) now->dispatchEvent(EventObject(FOCUS_IN));
}

void Stage::setSoftKeyboardRect(const QRectF& area) {
  const bool open = !area.isEmpty(), former = !keyboard_.isEmpty();
  if (std::exchange(keyboard_, area) == area || (!open && !former)) return;
  // Remember the field for which the keyboard opens, since this field also sends the event when the keyboard closes. It
  // may have lost the focus by then.
  if (open) typedInto_ = focus_;
  EventObject event(open ? SOFT_KEYBOARD_ACTIVATE : SOFT_KEYBOARD_DEACTIVATE, true);
  if (const auto to = typedInto_.lock()) guarded("keyboard", [&] { to->dispatchEvent(event); });
}

void Stage::forget(Element* element) {
  if (focus() == element) setFocus(nullptr);
  if (pressed_.get() == element) {
    const auto pressed = std::exchange(pressed_, nullptr);
    // Send OUT, so that the element no longer looks pressed if it comes back to the stage later.
    if (inside_ && !taker_) send(pressed, TouchEvent(TouchEvent::OUT, downAt_));
  }
  if (taker_.get() == element) taker_ = nullptr;
}

void Stage::clearTouch() {
  pressed_ = taker_ = nullptr;
}

}  // namespace velmora

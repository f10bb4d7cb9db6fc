#include "runtime/Stage.h"

#include "runtime/Frames.h"
#include "runtime/Guard.h"
#include "runtime/UserInput.h"

namespace velmora {
namespace {

constexpr int QUESTION_MS = 1000;  // who taps on sees so late that he is asked something
std::weak_ptr<const Element> mayBeTapped, lastTapped, tappedBefore, asking;
int deedsSoFar = 0;
bool isUnderHisHand = false;
bool isStray = false;
int nextAge = 0, age = 0;        // of a touch
qint64 tappedAt = -QUESTION_MS;  // ticks, also by a stray one

void send(const std::shared_ptr<Element>& to, TouchEvent&& event) {
  if (event.type() == QLatin1String(TouchEvent::DOWN)) mayBeTapped = to;
  if (event.type() == QLatin1String(TouchEvent::UP) || event.type() == QLatin1String(TouchEvent::OUT))
    mayBeTapped.reset();
  const QScopedValueRollback hand(isUnderHisHand, true);
  guarded("touch", [&] { to->dispatchEvent(event); });
}

}  // namespace

bool isPressed(const Element& element) {
  return element.contains(mayBeTapped.lock().get());
}

int userActionCount() {
  return deedsSoFar;
}

bool isStrayTap() {
  return isStray;
}

void setNextTouchAge(int milliseconds) {
  nextAge = milliseconds;
}

int ageOfTouch() {
  return age;
}

void ignoreOngoingTaps(const Element& element) {
  if (lastTapped.lock().get() == &element) lastTapped.reset();
}

void setPendingQuestion(const Element* question) {
  asking = std::static_pointer_cast<const Element>(question ? question->shared_from_this() : nullptr);
}

bool isHandlingUserInput() {
  return isUnderHisHand;
}

void runAsUserInput(const std::function<void()>& act) {
  ++deedsSoFar;
  const QScopedValueRollback hand(isUnderHisHand, true);
  act();
}

Stage::Stage(double width, double height) {
  name = "stage";
  stage_ = this;
  frames_ = Frames::render([this] { frame(); });
  setSize(width, height);
}

Stage::~Stage() {
  tappedAt = -QUESTION_MS;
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

// A tremble may cross into a neighbour, say from a label of a row to the next, and is still a tap.
bool Stage::isOn(const Element& pressed, const QPointF& at) {
  return QLineF(at, downAt_).length() < SLOP || pressed.contains(hit(at));
}

// Something may have come over it since it was pressed, or it may no longer take touches.
bool Stage::isReached(const Element& pressed) {
  return pressed.stage() == this && pressed.contains(hit(pressed.toStage(downInside_)));
}

void Stage::touchDown(const QPointF& at) {
  const QScopedValueRollback aged(age, std::exchange(nextAge, 0));
  ++deedsSoFar;
  clearTouch();
  const auto meant = lastTapped.lock();
  const bool isThere = meant && meant.get() == hit(downAt_);
  const bool tapsOn = QLineF(at, std::exchange(downAt_, at)).length() < DRAG;
  pressed_ = elementAt(at);
  const auto question = asking.lock();
  const bool isAsked = question && (question == meant || question->contains(pressed_.get()));
  // He has seen what he tapped before he tapped the answer to it away.
  const int unseenMs = pressed_ && pressed_ != tappedBefore.lock() ? pressed_->tapGuardMs : 0;
  const int pause = std::max(isAsked ? QUESTION_MS : REACTION_MS, unseenMs);
  isStray = tapsOn && !isThere && pressed_ != meant && Clock::instance().ticks() - age - tappedAt < pause;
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
  const auto noted = qScopeGuard([isTap] { tappedAt = isTap ? Clock::instance().ticks() : tappedAt; });
  if (taker) return send(taker, TouchEvent(TouchEvent::UP, at));
  if (!pressed) return;
  const bool tapped = isTap && inside_ && isOn(*pressed, at) && isReached(*pressed);
  send(pressed, TouchEvent(TouchEvent::UP, at));
  if (!tapped || pressed->stage() != this || isStray) return;
  tappedBefore = std::exchange(lastTapped, pressed);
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
  ++deedsSoFar;
  KeyEvent event(key);
  bool taken = false;
  const QScopedValueRollback hand(isUnderHisHand, true);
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
  if (element && !contains(element)) return;  // it may be on its way out
  const auto former = focus_.lock();
  if (former.get() == element) return;
  focus_ = element ? std::static_pointer_cast<Element>(element->weak_from_this().lock()) : nullptr;
  if (former) former->dispatchEvent(EventObject(FOCUS_OUT));
  if (const auto now = focus_.lock(); now && now.get() == element) now->dispatchEvent(EventObject(FOCUS_IN));
}

void Stage::setSoftKeyboardRect(const QRectF& area) {
  const bool open = !area.isEmpty(), former = !keyboard_.isEmpty();
  if (std::exchange(keyboard_, area) == area || (!open && !former)) return;
  // It closes after the focus has gone, too.
  if (open) typedInto_ = focus_;
  EventObject event(open ? SOFT_KEYBOARD_ACTIVATE : SOFT_KEYBOARD_DEACTIVATE, true);
  if (const auto to = typedInto_.lock()) guarded("keyboard", [&] { to->dispatchEvent(event); });
}

void Stage::forget(Element* element) {
  if (focus() == element) setFocus(nullptr);
  if (pressed_.get() == element) {
    const auto pressed = std::exchange(pressed_, nullptr);
    if (inside_ && !taker_) send(pressed, TouchEvent(TouchEvent::OUT, downAt_));  // it may come back
  }
  if (taker_.get() == element) taker_ = nullptr;
}

void Stage::clearTouch() {
  pressed_ = taker_ = nullptr;
}

}  // namespace velmora

/*
 * Rolls numbers on a page up to their values, and replays this when the page is pulled down beyond
 * its top. Each number keeps its value apart from what it shows at the moment, so a changed value
 * continues from the number on display.
 */
#include "ui/widgets/RollingNumbers.h"

namespace velmora {
namespace {

constexpr int REPLAYED_STEPS = 5, LAST_COUNTED = 99;
constexpr double ROLL_SECONDS = 0.5, LEAST_PULL = 10;

}  // namespace

void RollingNumber::showIn(std::function<void(int)> display) {
  display_ = std::move(display);
  show(shown_);
}

void RollingNumber::reset(int value) {
  roll_.stop();
  value_ = value;
  show(value);
}

void RollingNumber::setValue(int value) {
  if (std::exchange(value_, value) != value) rollFrom(shown_);
}

void RollingNumber::replay() {
  if (!value_) return;
  const bool fromNothing = !std::exchange(replayed_, true) && kind_ == FIGURE;
  // A value of 42 replays from 37, and a value of 3 from 0. Only the first replay of a FIGURE
  // counts up from 0.
  rollFrom(fromNothing ? 0 : std::max(lastStep(), REPLAYED_STEPS) - REPLAYED_STEPS);
}

int RollingNumber::lastStep() const {
  return kind_ == COUNTER ? std::min(*value_, LAST_COUNTED) : *value_;
}

void RollingNumber::rollFrom(int from) {
  const int to = lastStep();
  // Never rolls downwards: from 80 to 20 it jumps to 20 at once. A COUNTER of 250 rolls to 99, and
  // the final callback then shows 250.
  show(std::min(from, to));
  roll_.run(
      shown_, to, {ROLL_SECONDS}, [this](double number) { show(int(number)); }, [this] { show(*value_); });
}

void RollingNumber::show(int number) {
  shown_ = number;
  if (display_ && value_) display_(number);
}

RollingNumbers::RollingNumbers(Scroller& page) {
  page.addEventListener(Scroller::SCROLL, listener(this, &RollingNumbers::onScroll));
}

void RollingNumbers::onScroll(EventObject& event) {
  const double position = static_cast<Scroller*>(event.currentTarget())->verticalScrollPosition();
  // A pull counts once until the page is back at 0: the positions -12, -8, -12 cause one replay.
  if (position >= 0) pulled_ = false;
  if (position >= -LEAST_PULL || std::exchange(pulled_, true)) return;
  if (onPull) onPull();
  for (RollingNumber& number : numbers_) number.replay();
}

}  // namespace velmora

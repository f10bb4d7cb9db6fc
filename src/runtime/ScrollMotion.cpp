#include "runtime/ScrollMotion.h"

#include "runtime/Frames.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

constexpr double RESISTANCE = 0.5;   // beyond its ends, the content moves by this fraction of the finger's movement
constexpr double FADE_MS = 325;      // a fling loses two thirds of its speed in this time
constexpr double LEAST_SPEED = 0.1;  // units per millisecond; slower is no fling
constexpr qint64 MEMORY_MS = 100;    // the finger's speed is measured over this time
constexpr qint64 WHEEL_MS = 150;     // after this time without a turn, a mouse wheel counts as released

}  // namespace

void ScrollMotion::attach(Element* area) {
  area_ = std::static_pointer_cast<Element>(area->weak_from_this().lock());
  for (const char* type : {TouchEvent::DOWN, TouchEvent::MOVE, TouchEvent::UP})
    area->addEventListener(type, listener(this, &ScrollMotion::onTouch));
  area->addEventListener(TouchEvent::WHEEL, listener(this, &ScrollMotion::onWheel));
}

void ScrollMotion::onTouch(TouchEvent& event) {
  const auto area = area_.lock();
  if (!enabled || !area || !area->stage()) return;
  const double finger = along(event.at());
  if (event.type() == QLatin1String(TouchEvent::DOWN)) {
    down_ = true;
    downAt_ = event.at();
    samples_ = {{finger, Clock::instance().ticks()}};
    // A touch on moving content stops it, and is not a tap.
    dragging_ = (fling_ || spring_.running()) && area->stage()->takeTouch(area.get());
    stop();
    grabbed_ = position_;
    return;
  }
  if (!down_) return;
  if (event.type() == QLatin1String(TouchEvent::MOVE)) {
    const QPointF way = event.at() - downAt_;
    const double length = std::abs(along(way)), aside = std::abs(way.x()) + std::abs(way.y()) - length;
    if (!dragging_) {
      if (length < Stage::SLOP || aside > length || !hasRoom(along(way)) || !area->stage()->takeTouch(area.get()))
        return;
      dragging_ = true;
      downAt_ = event.at();  // the content must not jump by the distance moved so far
    }
    samples_.push_back({finger, Clock::instance().ticks()});
    return follow(finger);
  }
  down_ = false;
  if (std::exchange(dragging_, false))
    release();
  else
    settle();
}

void ScrollMotion::onWheel(TouchEvent& event) {
  if (!enabled || maximum_ <= 0 || !hasRoom(event.delta)) return;
  event.stopPropagation();
  stop();
  moveTo(bounded(position_ - event.delta));
  if (restAt) wheelEnd_.start(WHEEL_MS, [this] { settle(); });
}

void ScrollMotion::follow(double finger) {
  const double wanted = grabbed_ - (finger - along(downAt_));
  const double inside = bounded(wanted);
  moveTo(inside + (wanted - inside) * RESISTANCE);
}

void ScrollMotion::release() {
  const qint64 now = Clock::instance().ticks();
  std::erase_if(samples_, [now](const Sample& sample) { return now - sample.ticks > MEMORY_MS; });
  velocity_ = 0;
  if (samples_.size() > 1) {
    const double time = double(std::max<qint64>(1, samples_.back().ticks - samples_.front().ticks));
    velocity_ = -(samples_.back().at - samples_.front().at) / time;
  }
  if (position_ != bounded(position_) || std::abs(velocity_) < LEAST_SPEED) return settle();
  if (restAt) return glideTo(bounded(restAt(position_ + velocity_ * FADE_MS)), 0.5);
  flingFrom_ = position_;
  flingStart_ = now;
  fling_ = Frames::each([this] { flingStep(); });
}

void ScrollMotion::flingStep() {
  const auto held = area_.lock();  // a listener of the movement may remove the area
  const double time = double(Clock::instance().ticks() - flingStart_);
  moveTo(flingFrom_ + velocity_ * FADE_MS * (1 - std::exp(-time / FADE_MS)));
  const double speed = std::abs(velocity_) * std::exp(-time / FADE_MS);
  if (speed < 0.02 || position_ != bounded(position_)) {
    fling_.end();
    settle();
  }
}

void ScrollMotion::settle() {
  const double rest = bounded(restAt ? restAt(position_) : position_);
  if (rest != position_) return glideTo(rest);
  if (onRest) onRest();
}

void ScrollMotion::glideTo(double position, double seconds) {
  stop();
  shifted_ = 0;
  const auto area = area_;  // lets the callback keep the area alive: a listener of the movement may remove the area
  spring_.run(position_, position, {seconds}, [this, area, position](double at) {
    const auto held = area.lock();
    if (std::abs(position - at) >= 1) return moveTo(at + shifted_);
    // The rest of the movement is too small to see. End it now, so that the next touch counts as a tap.
    spring_.stop();
    moveTo(position + shifted_);
    if (held && onRest) onRest();
  });
}

void ScrollMotion::setMaximum(double maximum) {
  maximum_ = std::max(0.0, maximum);
  if (!down_ && !moving() && position_ != bounded(position_)) moveTo(bounded(position_));
}

void ScrollMotion::setPosition(double position) {
  stop();
  grabbed_ += position - position_;
  moveTo(position);
}

void ScrollMotion::shift(double distance) {
  const bool resisted = position_ < 0;
  position_ += distance;
  grabbed_ += distance;
  // Content that the user has pulled beyond its start lags behind the finger (RESISTANCE). If this shift has moved it
  // back inside, continue the drag from its present position: otherwise, it would jump by the distance that it lags
  // behind.
  if (dragging_ && resisted && position_ >= 0) grabbed_ = position_ + samples_.back().at - along(downAt_);
  flingFrom_ += distance;
  shifted_ += distance;
}

void ScrollMotion::stop() {
  wheelEnd_.stop();
  fling_.end();
  spring_.stop();
}

void ScrollMotion::moveTo(double position) {
  if (position == position_) return;
  position_ = position;
  if (onMove) onMove();
}

}  // namespace velmora

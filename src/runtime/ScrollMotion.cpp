#include "runtime/ScrollMotion.h"

#include "runtime/Frames.h"
#include "runtime/Stage.h"

namespace velmora {
namespace {

constexpr double RESISTANCE = 0.5;   // of the finger's way, beyond the ends
constexpr double FADE_MS = 325;      // a fling loses two thirds of its speed in this time
constexpr double LEAST_SPEED = 0.1;  // units per millisecond; slower is no fling
constexpr qint64 MEMORY_MS = 100;    // how far back the speed of the finger counts
constexpr qint64 WHEEL_MS = 150;     // without a turn, and a mouse's wheel counts as let go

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
    // A touch on moving content catches it, and taps nothing.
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
      downAt_ = event.at();  // no jump by the distance that it took to notice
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
  const auto held = area_.lock();  // whoever follows the movement may take the area away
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
  const auto area = area_;  // whoever follows the movement may take it away
  spring_.run(position_, position, {seconds}, [this, area, position](double at) {
    const auto held = area.lock();
    if (std::abs(position - at) >= 1) return moveTo(at + shifted_);
    // To the eye it rests from here on, so the next touch is a tap.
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
  // Without the resistance that the finger felt beyond the start.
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

/*
 * Draws a disc in three layers: a grey ground, an orange slice and a centre on top.
 * `setHasNewMessage()` either sweeps the slice to 360 degrees or empties it at once, and
 * `drawBackground()` redraws all layers.
 */
#include "ui/badges/DynamicMessageIcon.h"

namespace velmora {

void DynamicMessageIcon::createChildren() {
  Component::createChildren();
  slice_ = add<Element>();
  centre_ = add<Element>();
}

void DynamicMessageIcon::measure() {
  const double size = 30;
  setMeasuredSize(size, size);
}

void DynamicMessageIcon::setHasNewMessage(bool hasNew) {
  hasNewMessage_ = hasNew;
  // The layers may not exist yet, so only the flag is kept; `drawBackground()` derives the angle
  // from it, without a sweep.
  if (!initialized()) return;
  sweep_.stop();
  // Only a new message is animated: the disc fills within a second, and then the centre changes its colour.
  if (hasNew)
    return sweep_.run(
        angle_, 360, {1}, [this](double angle) { setAngle(angle); }, [this] { drawCentre(); });
  setAngle(0);
  drawCentre();
}

void DynamicMessageIcon::setAngle(double angle) {
  angle_ = angle;
  if (initialized()) drawSlice();
}

void DynamicMessageIcon::drawBackground(double width, double height) {
  if (!initialized()) angle_ = hasNewMessage_ ? 360 : 0;
  graphics().clear();
  graphics().beginFill(0xC2BCB2);
  graphics().drawEllipse(0, 0, width, height);
  drawSlice();
  drawCentre();
}

void DynamicMessageIcon::drawSlice() {
  slice_->graphics().clear();
  if (angle_ <= 0) return;
  slice_->graphics().beginFill(0xFCAF25);
  if (angle_ >= 360) return slice_->graphics().drawEllipse(0, 0, width(), width());
  QPainterPath pie(QPointF(width() / 2, width() / 2));
  // Qt counts positive angles anticlockwise from three o'clock, so the minus sign fills clockwise:
  // 90 degrees reach six o'clock.
  pie.arcTo(0, 0, width(), width(), 0, -angle_);
  pie.closeSubpath();
  slice_->graphics().drawPath(pie);
}

void DynamicMessageIcon::drawCentre() {
  // Rounds twice to whole units: width 30 gives a diameter of 21 and then a radius of 11.
  const double radius = std::floor(std::floor(0.7 * width() + 0.5) / 2 + 0.5);
  centre_->graphics().clear();
  centre_->graphics().beginFill(hasNewMessage_ ? 0xFDDA99 : 0xF5F3F0);
  centre_->graphics().drawCircle(width() / 2, height() / 2, radius);
}

}  // namespace velmora

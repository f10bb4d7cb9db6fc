#include "runtime/BusyIndicator.h"

#include "runtime/PixelGrid.h"

namespace velmora {
namespace {

constexpr int STEP_MS = 80;

}  // namespace

// Draws the wheel, and starts a timer for its next step. While the wheel is hidden, it is not painted, so that no new
// timer is started.
void BusyIndicator::paint(QPainter& painter) {
  if (!timer_.running())
    timer_.start(STEP_MS, [this] {
      step_ = (step_ + 1) % SPOKES;
      repaint();
    });
  const double ratio = pixelsPerUnit(), size = std::min(width(), height());
  const int pixels = qRound(size * ratio);
  if (pixels < 1) return;
  QImage& wheel = steps_[size_t(step_)];
  if (wheel.width() != pixels) wheel = drawn(pixels);
  PixelGrid::draw(painter, QPointF(width() - size, height() - size) / 2, wheel, ratio);
}

QImage BusyIndicator::drawn(int size) const {
  const double thick = size * 0.08;
  QImage wheel(size, size, QImage::Format_ARGB32_Premultiplied);
  wheel.fill(Qt::transparent);
  QPainter painter(&wheel);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(size / 2.0, size / 2.0);
  painter.rotate(step_ * 360.0 / SPOKES);
  for (int i = 0; i < SPOKES; ++i) {
    painter.rotate(360.0 / SPOKES);
    painter.setOpacity(0.15 + 0.85 * i / (SPOKES - 1));
    painter.setPen(QPen(QColor::fromRgb(color_), thick, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(0, -size * 0.26), QPointF(0, -size / 2.0 + thick));
  }
  return wheel;
}

}  // namespace velmora

#include "runtime/BusyIndicator.h"

#include "runtime/Stage.h"

namespace velmora {
namespace {

constexpr int SPOKES = 12, STEP_MS = 80;

}  // namespace

void BusyIndicator::setVisible(bool visible) {
  Element::setVisible(visible);
  turn();
}

void BusyIndicator::turn() {
  if (!visible() || !stage()) return timer_.stop();
  if (timer_.running()) return;
  timer_.repeat(STEP_MS, [this] {
    step_ = (step_ + 1) % SPOKES;
    repaint();
  });
}

void BusyIndicator::paint(QPainter& painter) {
  const double size = std::min(width(), height()), thick = size * 0.08;
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(width() / 2, height() / 2);
  painter.rotate(step_ * 360.0 / SPOKES);
  const double opacity = painter.opacity();
  for (int i = 0; i < SPOKES; ++i) {
    painter.rotate(360.0 / SPOKES);
    painter.setOpacity(opacity * (0.15 + 0.85 * i / (SPOKES - 1)));
    painter.setPen(QPen(QColor::fromRgb(color_), thick, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(0, -size * 0.26), QPointF(0, -size / 2 + thick));
  }
}

}  // namespace velmora

/*
 * Builds the bubble's outline with the tail on the left and mirrors it for the right side.
 */
#include "chat/view/list/IMChatBubble.h"

namespace velmora {

void IMChatBubble::drawBubble(bool tailLeft, QRgb color, double w, double h, double r, double t) {
  QPainterPath path;
  // Body and tail overlap; the default odd-even rule would leave a hole there.
  path.setFillRule(Qt::WindingFill);
  path.moveTo(t + r, 0);
  path.lineTo(w - r, 0);
  path.quadTo(w, 0, w, r);
  path.lineTo(w, h - r);
  path.quadTo(w, h, w - r, h);
  path.lineTo(t + r, h);
  path.quadTo(t, h, t, h - r);
  path.lineTo(t, r);
  path.quadTo(t, 0, t + r, 0);
  path.closeSubpath();
  if (t > 0) {
    path.moveTo(t + r / 2, h - r / 5);
    path.quadTo(t + r / 2, h, 0, h);
    path.quadTo(t, h, t + r / 5, h - 4 * r / 5);
    path.closeSubpath();
  }
  graphics().clear();
  graphics().beginFill(color);
  // Maps x to w - x, so the tail's tip moves from 0 to w.
  graphics().drawPath(tailLeft ? path : QTransform(-1, 0, 0, 1, w, 0).map(path));
}

}  // namespace velmora

/*
 * Keeps a picture of a stage by repainting only the areas reported as changed, and compares it
 * with a complete rendering, so that an unreported change shows up as differing pixels.
 */
#include "test_support/PaintedInParts.h"

namespace velmora {

void PaintedInParts::paintChanges() {
  QRegion changes = stage_.takeChanges();
  if (const QSize size = (QSizeF(stage_.width(), stage_.height()) * stage_.pixelsPerUnit()).toSize();
      size != picture_.size()) {
    picture_ = QImage(size, QImage::Format_RGB32);
    // A new QImage starts with undefined content, so all of it must be painted, whatever the stage
    // reported.
    changes = picture_.rect();
  }
  QPainter painter(&picture_);
  for (const QRect& part : changes) stage_.paintPixels(painter, part);
  painted_ += changes;
}

testing::AssertionResult PaintedInParts::equalsWhole() {
  // Changes still waiting to be painted would otherwise count as differences.
  paintChanges();
  QImage whole(picture_.size(), picture_.format());
  whole.fill(Qt::white);
  {
    QPainter painter(&whole);
    painter.setClipRect(whole.rect());  // as in a window: without a clip, thin lines are blended in another way
    painter.scale(stage_.pixelsPerUnit(), stage_.pixelsPerUnit());
    stage_.render(painter);
  }
  if (whole == picture_) return testing::AssertionSuccess();

  QRect box;
  int count = 0;
  for (int y = 0; y < whole.height(); ++y)
    for (int x = 0; x < whole.width(); ++x)
      if (whole.pixel(x, y) != picture_.pixel(x, y)) {
        // The union is the bounding rectangle: pixels (2, 3) and (5, 4) give a box 4 wide and 2
        // high.
        box |= QRect(x, y, 1, 1);
        ++count;
      }
  picture_ = whole;  // so that a difference is reported only once
  return testing::AssertionFailure() << "painted in parts, " << count << " pixels differ within "
                                     << QDebug::toString(box).toStdString();
}

}  // namespace velmora

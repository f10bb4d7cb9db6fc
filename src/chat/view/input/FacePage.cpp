#include "chat/view/input/FacePage.h"

#include "chat/view/box/Faces.h"
#include "events/ViewEvents.h"
#include "model/Config.h"
#include "runtime/TouchEvent.h"

namespace velmora {
namespace {

constexpr double PAGE_MARGIN = 16, SIZE = 52;

}  // namespace

FacePage::FacePage() {
  addEventListener(TouchEvent::CLICK, listener(this, &FacePage::onTap));
  setCacheAsBitmap(true);
}

QRectF FacePage::cell(int index) const {
  const double margin = PAGE_MARGIN * uiScale;
  const double wide = (width() - 2 * margin) / COLUMNS, high = (height() - margin) / ROWS;
  return {margin + index % COLUMNS * wide, margin / 2 + index / COLUMNS * high, wide, high};
}

void FacePage::paint(QPainter& painter) {
  const int size = int(SIZE * uiScale);
  for (int i = 0; i < int(std::size(Config::faceDict)); ++i) {
    const QImage face = Faces::instance().picture(Config::faceDict[i].code);
    if (face.isNull()) continue;
    const QPointF middle = cell(i).center();
    painter.drawImage(QPoint(int(middle.x()) - size / 2, int(middle.y()) - size / 2),
                      face.scaled(size, size, Qt::KeepAspectRatio, Qt::SmoothTransformation));
  }
}

void FacePage::onTap(TouchEvent& event) {
  const QPointF at = fromStage(event.at());
  for (int i = 0; i < int(std::size(Config::faceDict)); ++i)
    if (cell(i).contains(at)) {
      dispatchEvent(DataEvent<QString>(CHOSEN, false, false, Config::faceDict[i].code));
      return;
    }
}

}  // namespace velmora

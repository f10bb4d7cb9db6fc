/*
 * Paints the emoticons of Config::faceDict in a grid and sends the code of a tapped one, with
 * paint() and onTap() both using cell() so that the pictures and their touch areas agree.
 */
#include "chat/view/input/FacePage.h"

#include "chat/view/box/Faces.h"
#include "events/ViewEvents.h"
#include "model/Config.h"
#include "runtime/PixelGrid.h"
#include "runtime/TouchEvent.h"

namespace velmora {
namespace {

constexpr double PAGE_MARGIN = 16, SIZE = 52;

}  // namespace

FacePage::FacePage() {
  addEventListener(TouchEvent::CLICK, listener(this, &FacePage::onTap));
  setCacheAsBitmap(true);
}

// Fills the grid row by row: index 9 gives column 9 % 7 = 2 and row 9 / 7 = 1.
QRectF FacePage::cell(int index) const {
  const double wide = (width() - 2 * PAGE_MARGIN) / COLUMNS, high = (height() - PAGE_MARGIN) / ROWS;
  return {PAGE_MARGIN + index % COLUMNS * wide, PAGE_MARGIN / 2 + index / COLUMNS * high, wide, high};
}

void FacePage::paint(QPainter& painter) {
  const int pixels = qRound(SIZE * pixelsPerUnit());
  for (int i = 0; i < int(std::size(Config::faceDict)); ++i) {
    const QImage face = Faces::instance().picture(Config::faceDict[i].code);
    // A missing picture leaves its cell empty, but a tap there still sends the code.
    if (face.isNull()) continue;
    PixelGrid::draw(painter, cell(i).center() - QPointF(SIZE, SIZE) / 2,
                    face.scaled(pixels, pixels, Qt::KeepAspectRatio, Qt::SmoothTransformation), pixelsPerUnit());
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

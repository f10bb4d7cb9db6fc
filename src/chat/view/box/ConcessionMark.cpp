#include "chat/view/box/ConcessionMark.h"

#include <QtGui/QPainterPath>

namespace velmora {
namespace {

constexpr Style BAND_TEXT{.color = 0xFFFFFF, .size = 20, .fontName = fonts::MEDIUM, .bold = true};
constexpr QRgb BAND_COLOR = 0x1E90FF;
// The band lies across the top left corner. It begins at this fraction of the left side and of the top side, so that
// the corner itself stays free.
constexpr double BAND_START = 0.35;
constexpr double BAND_MIDDLE = (BAND_START + 1) / 4;  // centre of the band, as a fraction of width and height
constexpr double BAND_DEGREES = -45;

}  // namespace

ConcessionMark::ConcessionMark() : label_(add<Label>(BAND_TEXT)) {
  label_->setRotation(BAND_DEGREES);
}

void ConcessionMark::setConcession(std::optional<int> tenths) {
  setVisible(tenths.has_value());
  if (tenths) label_->setText(QString::number(*tenths) + "折");
  invalidateDisplayList();
}

void ConcessionMark::layoutContents(double width, double height) {
  setElementSize(*label_, getElementPreferredWidth(*label_), getElementPreferredHeight(*label_));
  setElementPosition(*label_, BAND_MIDDLE * width - label_->width() / 2, BAND_MIDDLE * height - label_->height() / 2);
}

void ConcessionMark::drawBackground(double width, double height) {
  QPainterPath band;
  band.addPolygon(QPolygonF({{0, BAND_START * height}, {BAND_START * width, 0}, {width, 0}, {0, height}}));
  graphics().clear();
  graphics().beginFill(BAND_COLOR);
  graphics().drawPath(band);
}

}  // namespace velmora

/*
 * Draws one entry of the filter bar as a label with a chevron, centered together. The chevron is
 * painted in the background at a place taken from the label, so the label must be laid out first.
 * That is why a new text also asks for a redraw.
 */
#include "car/sourcing/list/CollectCarFilterItem.h"

namespace velmora {
namespace {

constexpr Style FILTER_TEXT{.color = 0x40352D, .size = 26, .fontName = fonts::LIGHT};
constexpr double ARROW_WIDTH = 10, ARROW_HEIGHT = 5, ARROW_GAP = 5, ARROW_LINE = 2, ARROW_ROOM = 30;
constexpr QRgb ARROW_COLOR = 0x807873, FILTER_LINE = 0xCCC5C0;

}  // namespace

CollectCarFilterItem::CollectCarFilterItem(const QString& label) : label_(add<Label>(FILTER_TEXT, label)) {
  // Taps on the label count as taps on the item.
  mouseChildren = false;
}

void CollectCarFilterItem::setLabel(const QString& label) {
  label_->setText(label);
  invalidateDisplayList();
}

void CollectCarFilterItem::setExtend(bool extend) {
  extend_ = extend;
  invalidateDisplayList();
}

void CollectCarFilterItem::layoutContents(double width, double height) {
  // Keeps room for the chevron and never goes below 0. In a width of 180, a label of 60 starts at
  // 52.5 and the chevron at 117.5.
  const double wide = std::min(getElementPreferredWidth(*label_), std::max(0.0, width - ARROW_ROOM));
  setElementSize(*label_, wide, getElementPreferredHeight(*label_));
  setElementPosition(*label_, (width - wide - ARROW_GAP - ARROW_WIDTH) / 2, (height - label_->height()) / 2);
}

void CollectCarFilterItem::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFFFFF);
  graphics().beginFill(FILTER_LINE);
  graphics().drawRect(0, height - 1, width, 1);
  graphics().endFill();

  // y grows downward, so a negative tip turns the chevron up.
  const double tip = extend_ ? -ARROW_HEIGHT / 2 : ARROW_HEIGHT / 2;
  QPainterPath arrow;
  arrow.addPolygon(QPolygonF{{0, -tip}, {ARROW_WIDTH / 2, tip}, {ARROW_WIDTH, -tip}});
  graphics().lineStyle(ARROW_LINE, ARROW_COLOR);
  graphics().drawPath(arrow.translated(label_->x() + label_->width() + ARROW_GAP, height / 2));
}

}  // namespace velmora

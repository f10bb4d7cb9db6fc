/*
 * Draws a word in a rounded frame, optionally with a chevron behind it. measure() reserves the
 * padding and the sign's width, layoutContents() moves the text to the left padding, and so the
 * space on the right stays free for what a subclass draws.
 */
#include "car/parts/TagLabel.h"

namespace velmora {
namespace {

constexpr QRgb TAG_COLOR = 0x009FE9;
constexpr Style TAG_TEXT{.color = TAG_COLOR, .size = 22, .fontName = fonts::LIGHT};
constexpr double TAG_LINE = 2, TAG_CORNER = 8, TAG_PADDING = 8, CHEVRON_ARM = 10, CHEVRON_GAP = 5;

}  // namespace

TagLabel::TagLabel(const QString& text, double signWidth) : Label(TAG_TEXT, text), signWidth_(signWidth) {}

void TagLabel::measure() {
  Label::measure();
  // A word 44 wide in a tag with a chevron measures 44 + 16 + 15 = 75.
  setMeasuredSize(measuredWidth() + 2 * TAG_PADDING + signWidth_, measuredHeight() + 2 * TAG_LINE);
}

void TagLabel::layoutContents(double width, double height) {
  Label::layoutContents(width, height);
  _textField->setX(TAG_PADDING);
}

void TagLabel::drawBackground(double width, double height) {
  graphics().clear();
  graphics().lineStyle(TAG_LINE, TAG_COLOR);
  graphics().beginFill(0xFFFFFF);
  graphics().drawRoundRect(0, 0, width, height, TAG_CORNER);
  graphics().endFill();
}

NextTagLabel::NextTagLabel(const QString& text) : TagLabel(text, CHEVRON_GAP + CHEVRON_ARM) {}

void NextTagLabel::drawBackground(double width, double height) {
  TagLabel::drawBackground(width, height);
  const QPointF tip(width - TAG_PADDING, height / 2);
  QPainterPath chevron;
  // In a tag of 75 by 30 the tip is at (67, 15), and the arms start at (57, 5) and (57, 25).
  chevron.addPolygon(QPolygonF{tip - QPointF(CHEVRON_ARM, CHEVRON_ARM), tip, tip - QPointF(CHEVRON_ARM, -CHEVRON_ARM)});
  graphics().drawPath(chevron);
}

}  // namespace velmora

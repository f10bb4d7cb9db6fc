/*
 * Builds the tappable row and the section caption from shared margins, so that captions line up
 * with the rows' pictures.
 */
#include "posting/SignRow.h"

namespace velmora {
namespace {

constexpr Style SIGN_ROW_TEXT{.color = 0x40352D, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style SECTION_TITLE{.color = 0x807873, .size = 26, .fontName = fonts::LIGHT};
constexpr double SIGN_TEXT_LEFT = 92, SECTION_TITLE_HEIGHT = 60;
constexpr QRgb SECTION_GROUND = 0xF5F1EB;

}  // namespace

SignRow::SignRow(const QString& picture, const QString& text) {
  fillWidth(HEIGHT);
  // The picture and the label take no taps themselves, so a tap on them counts as one on the row.
  mouseChildren = false;
  // Without a picture the text still starts at 92, in line with the rows that have one.
  if (!picture.isEmpty()) sign->setSource(picture);
  sign->setMiddleLeft(MARGIN);
  label->setStyle(SIGN_ROW_TEXT);
  label->setText(text);
  label->setLeft(SIGN_TEXT_LEFT);
  label->setRight(MARGIN);
  label->setVerticalCenter(0);
}

void SignRow::setTail(const std::shared_ptr<Element>& tail) {
  tail->setMiddleRight(MARGIN);
  addElement(tail);
}

void SignRow::drawBackground(double, double) {
  // Passes the label's left edge, so the two must change together.
  drawGround(PLAIN, SIGN_TEXT_LEFT);
}

SectionTitle::SectionTitle(const QString& text) {
  fillWidth(SECTION_TITLE_HEIGHT);
  setBackgroundColor(SECTION_GROUND);
  const auto label = add<Label>(SECTION_TITLE, text);
  label->setMiddleLeft(SignRow::MARGIN);
}

}  // namespace velmora

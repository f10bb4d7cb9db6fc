/*
 * Shows a number on a blue disc and hides itself when there is nothing to count. `setMsgNum()`
 * updates caption and visibility, then requests measuring and drawing.
 */
#include "ui/badges/MessageDigital.h"

namespace velmora {
namespace {

constexpr Style DIGITS{.color = 0xFFFFFF, .size = 22, .fontName = fonts::LIGHT, .textfieldautosize = "center"};
constexpr double ROOM = 8;  // between the widest text and the disc's edge

}  // namespace

MessageDigital::MessageDigital() : caption_(std::make_shared<Label>(DIGITS)) {
  setVisible(false);
  mouseEnabled = mouseChildren = false;
}

void MessageDigital::setMsgNum(int count) {
  // An equal number ends the call here, before `hidden` is read.
  if (std::exchange(msgNum_, count) == count) return;
  setVisible(count > 0 && !hidden);
  // For zero or less, the caption keeps its old text, which is not visible.
  if (count <= 0) return;
  caption_->setText(count < 100 ? QString::number(count) : "99+");
  invalidateSize();
  invalidateDisplayList();
}

void MessageDigital::measure() {
  // A caption 12 wide keeps the width at 40, while one 36 wide needs 44.
  setMeasuredSize(std::max(BACKGROUND_WIDTH, getElementPreferredWidth(*caption_) + ROOM), BACKGROUND_WIDTH);
}

void MessageDigital::layoutContents(double width, double height) {
  const double w = getElementPreferredWidth(*caption_), h = getElementPreferredHeight(*caption_);
  setElementSize(*caption_, w, h);
  setElementPosition(*caption_, (width - w) / 2, std::round((height - h) / 2 - 2));
}

void MessageDigital::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0x28B3EA);
  graphics().drawCircle(width / 2, height / 2, width / 2);
}

}  // namespace velmora

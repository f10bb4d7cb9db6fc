/*
 * Shows a notice as centred, wrapped text on a rounded ground that it draws itself. The style is
 * set once in the constructor; new data changes only the words and asks for a new size.
 */
#include "chat/view/box/MessageBoxTip.h"

namespace velmora {

MessageBoxTip::MessageBoxTip() {
  padding = 15;
  TextStyle format;
  format.fontName = fonts::LIGHT;
  format.sizePx = 28;
  format.lineHeightPx = 40;
  format.color = 0xFF80705F;
  format.align = TextStyle::CENTER;
  format.wrap = true;
  label_->setStyle(format);
}

void MessageBoxTip::commitProperties() {
  MessageBoxBase::commitProperties();
  if (!data()) return;
  // Works on a copy, so the message keeps its escaped text. Other entities are not converted.
  label_->setText(QString(data()->text).replace("&lt;", "<"));
  invalidateSize();
}

void MessageBoxTip::measure() {
  setMeasuredSize(ownerW, std::ceil(label_->textSize(room()).height() + 2 * padding));
}

void MessageBoxTip::layoutContents(double width, double) {
  const double high = label_->textSize(room()).height();
  setElementSize(*label_, room(), high);
  setElementPosition(*label_, std::round((width - room()) / 2), padding);
}

void MessageBoxTip::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, 50, 0xF5EFE6);
}

}  // namespace velmora

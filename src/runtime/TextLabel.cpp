/*
 * Shows a text block as an element and turns taps on its links into LinkEvents. A change of text
 * or style goes through changed(), which makes the next measure() take the text unwrapped unless a
 * width was set. Once the layout has given a width, updateDisplayList() has a wrapping text
 * measured again.
 */
#include "runtime/TextLabel.h"

namespace velmora {

void TextLabel::setText(const QString& text) {
  block_.setText(text);
  changed();
}

void TextLabel::setHtml(const QString& html) {
  block_.setHtml(html);
  if (html.contains("href", Qt::CaseInsensitive))
    addEventListener(TouchEvent::CLICK, listener(this, &TextLabel::onClick));
  changed();
}

void TextLabel::setStyle(const TextStyle& style) {
  if (style == block_.style()) return;
  block_.setStyle(style);
  changed();
}

void TextLabel::changed() {
  limit_ = TextBlock::UNBOUNDED;
  invalidateLayout();
  repaint();
}

void TextLabel::measure() {
  const double width = std::isnan(explicitWidth()) ? limit_ : explicitWidth();
  const QSizeF size = block_.preferredSize(width);
  setMeasuredSize(size.width(), size.height());
}

void TextLabel::updateDisplayList(double width, double) {
  // An equal width ends the cycle: a pass at 200 stores 200, measure() wraps there, and the next
  // pass at 200 requests nothing.
  if (!block_.style().wrap || width <= 0 || width == limit_) return;
  limit_ = width;
  invalidateSize();
}

void TextLabel::paint(QPainter& painter) {
  block_.paint(painter, QRectF(0, 0, width(), height()));
}

// Extends the area to the end of the text, so that a text higher than its label is not cut off.
QRectF TextLabel::paintArea() const {
  return Element::paintArea().adjusted(0, 0, 0, std::max(0.0, textSize(width()).height() - height()));
}

void TextLabel::onClick(TouchEvent& event) {
  const QString href = block_.linkAt(fromStage(event.at()), QRectF(0, 0, width(), height()));
  if (href.isEmpty()) return;
  // Keeps the elements around the label from taking the same tap as their own.
  event.stopPropagation();
  dispatchEvent(LinkEvent(href));
}

}  // namespace velmora

#include "ui/component/Label.h"

namespace velmora {

void Label::createChildren() {
  Component::createChildren();
  _textField = add<TextLabel>();
  // Touches belong to the label, but for the links in a marked-up text, whose events bubble.
  mouseChildren = hasHtmlText;
}

void Label::set(QString& field, const QString& value) {
  if (field == value && field.isNull() == value.isNull()) return;
  field = value;
  limit_ = TextBlock::UNBOUNDED;
  invalidateProperties();
  invalidateLayout();
}

TextStyle Label::textStyle() const {
  TextStyle made;
  if (!style()) return made;
  const Style& from = *style();
  made.fontName = QString::fromLatin1(from.fontName);
  made.color = 0xff000000 | from.color.value_or(0);
  made.sizePx = from.size.value_or(0) > 0 ? *from.size : fromPixels(24);
  made.bold = from.bold;
  const QLatin1StringView align(from.textfieldautosize ? from.textfieldautosize : "left");
  made.align = align == QLatin1StringView("center")  ? TextStyle::CENTER
               : align == QLatin1StringView("right") ? TextStyle::RIGHT
                                                     : TextStyle::LEFT;
  if (from.lineHeight > 0) made.lineHeightPx = from.lineHeight;
  const bool oneLine = from.maxLines <= 0 && (_fixLength || !from.wordWrap);
  made.maxLines = from.maxLines > 0 ? from.maxLines : oneLine ? 1 : 0;
  made.wrap = !oneLine && made.maxLines != 1;
  return made;
}

void Label::commitProperties() {
  Component::commitProperties();
  if (!_textField) return;
  if (hasHtmlText && !htmlText_.isEmpty()) {
    _textField->setHtml(htmlText_);
  } else {
    _textField->setText(text_);
  }
  _textField->setStyle(textStyle());
  invalidateSize();
}

void Label::measure() {
  const double limit = std::isnan(explicitWidth()) ? limit_ : explicitWidth();
  const QSizeF size = _textField->textSize(limit);
  setMeasuredSize(std::floor(size.width() + 0.5), std::ceil(size.height()));
  // A text that is cut off ends before the room that it has.
  const double most = preferredWidth();
  if (std::isnan(explicitWidth()) && !_textField->style().wrap && most < measuredWidth())
    setMeasuredSize(_textField->textSize(most).width(), measuredHeight());
}

void Label::layoutContents(double width, double height) {
  setElementPosition(*_textField, 0, INSET);
  setElementSize(*_textField, width, height);
  // A wrapped text is as high as the width that the parent gave makes it.
  if (!_textField->style().wrap || width <= 0 || width == limit_) return;
  limit_ = width;
  invalidateSize();
}

}  // namespace velmora

#include "ui/component/Label.h"

namespace velmora {

void Label::createChildren() {
  Component::createChildren();
  _textField = add<TextLabel>();
  // Let the user tap links if hasHtmlText is set already: the text element then receives touches. Otherwise, the label
  // receives them, even if hasHtmlText is set later.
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
  // If the text is too long for the label, its end is cut off. The label then becomes only as wide as the rest, so that
  // no gap appears to its right.
  const double most = preferredWidth();
  if (std::isnan(explicitWidth()) && !_textField->style().wrap && most < measuredWidth())
    setMeasuredSize(_textField->textSize(most).width(), measuredHeight());
}

void Label::layoutContents(double width, double height) {
  setElementPosition(*_textField, 0, INSET);
  setElementSize(*_textField, width, height);
  // The height of wrapped text depends on the width that the parent gives, so a new width needs a new measure pass.
  if (!_textField->style().wrap || width <= 0 || width == limit_) return;
  limit_ = width;
  invalidateSize();
}

}  // namespace velmora

/*
 * Wraps a text field in a component that gives it a style, a size, a background and a focus ring.
 * The constructor subscribes to the field's events, and passOn() sends them on as the component's
 * own. Style changes reach the field in the commit pass, while the frame is painted in the layout
 * pass.
 */
#include "ui/component/TextInput.h"

#include "ui/component/Label.h"

namespace velmora {
namespace {

constexpr Style PLAIN{.fontSize = 30, .backgroundColor = 0xFFFFFF, .backgroundAlpha = 1};
constexpr QRgb BORDER = 0xCCCAC8, FOCUS_RING = 0xFFAF24;

constexpr QChar TEN_THOUSAND(u'万');

// Whether the user would see the unit 万 (ten thousand) twice, as with "30万" in the field and "万元" in a label to the
// right of it.
bool repeatsUnit(const TextInput& input) {
  // "30万" passes: it ends in the unit, with a digit before it. A lone "万" is too short and stays
  // as typed.
  const QString& text = input.text();
  if (text.size() < 2 || text.back() != TEN_THOUSAND || !text[text.size() - 2].isDigit()) return false;
  const Element* const row = input.parent();
  // "To the right" means later among the parent's children; positions are not compared. Without a
  // parent the loop does not run.
  for (int i = row ? row->childIndex(&input) + 1 : 0; row && i < row->numChildren(); ++i)
    if (const auto* const label = dynamic_cast<const Label*>(row->childAt(i).get()))
      if (label->text().startsWith(TEN_THOUSAND)) return true;
  return false;
}

}  // namespace

TextInput::TextInput() : textField(std::make_shared<IMScrollableStageText>()) {
  for (const char* type : {EventObject::CHANGE, TextField::ENTER, Stage::FOCUS_IN, Stage::FOCUS_OUT})
    textField->addEventListener(type, listener(this, &TextInput::passOn));
}

void TextInput::createChildren() {
  Component::createChildren();
  addChild(textField);
}

void TextInput::setPaddingLeft(double padding) {
  QMarginsF margins = textField->padding();
  margins.setLeft(padding);
  textField->setPadding(margins);
}

void TextInput::setReturnKeyLabel(const QString& label) {
  returnKeyLabel_ = label;
  invalidateProperties();
}

void TextInput::commitProperties() {
  Component::commitProperties();
  const Style& look = style() ? *style() : PLAIN;
  TextStyle text;
  text.fontName = QString::fromLatin1(look.fontFamily);
  // Adds full opacity to a colour given as RGB: 0xFFAF24 becomes 0xFFFFAF24. Without a colour the
  // text is opaque black.
  text.color = 0xff000000 | look.fontColor.value_or(0);
  text.sizePx = look.fontSize.value_or(*PLAIN.fontSize);
  if (look.textfieldautosize && QLatin1StringView(look.textfieldautosize) == QLatin1StringView("right"))
    text.align = TextStyle::RIGHT;
  textField->setStyle(text);
  QMarginsF padding = textField->padding();
  if (!style()) padding.setLeft(1), padding.setRight(1);
  padding.setTop(4);  // aligns the text with that of a label beside the field
  textField->setPadding(padding);
  textField->setRule(&TextRules::returnKeyLabel, returnKeyLabel_);
  invalidateLayout();
}

void TextInput::measure() {
  setMeasuredSize(textField->preferredWidth(), textField->preferredHeight());
}

void TextInput::layoutContents(double width, double height) {
  Component::layoutContents(width, height);
  setElementPosition(*textField, 0, 0);
  // A width or height of zero or less is passed on as NONE rather than as a size.
  setElementSize(*textField, width > 0 ? width : NONE, height > 0 ? height : NONE);
}

void TextInput::drawBackground(double width, double height) {
  Component::drawBackground(width, height);
  const Style& look = style() ? *style() : PLAIN;
  Graphics& face = graphics();
  face.clear();
  if (look.borderVisible.value_or(false)) face.lineStyle(1, BORDER);
  if (look.backgroundColor) face.beginFill(*look.backgroundColor, look.backgroundAlpha.value_or(1));
  face.drawRect(0, 0, width, height);
  face.endFill();
  if (const double ring = look.focusThickness.value_or(0); ring > 0 && textField->focused()) {
    face.lineStyle(ring, FOCUS_RING);
    // The line is centred on its path, so the path is inset by half its thickness. A ring of 4 in
    // a field of 200 x 60 runs from (2, 2) with a size of 196 x 56, and its outer edge meets the
    // field's edge.
    face.drawRect(ring / 2, ring / 2, width - ring, height - ring);
  }
}

void TextInput::passOn(EventObject& event) {
  const bool isLeft = event.type() == TextField::ENTER || event.type() == Stage::FOCUS_OUT;
  // Cuts the unit before the event is passed on, so that listeners of ENTER or FOCUS_OUT already
  // read "30" instead of "30万". The extra CHANGE tells of this edit.
  if (isLeft && repeatsUnit(*this)) {
    setText(text().chopped(1));
    dispatchEvent(EventObject(EventObject::CHANGE));
  }
  // The ring depends on the focus, so it has to be drawn again when the focus comes or goes.
  if (style() && style()->focusThickness.value_or(0) > 0) invalidateDisplayList();
  dispatchEvent(EventObject(event.type()));
}

}  // namespace velmora

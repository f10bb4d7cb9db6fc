/*
 * Combines an icon and a text input into one field, and turns the input's change event into an
 * event of its own. Text and prompt wait in members until the commit pass hands them to the input,
 * so both can be set before the children exist.
 */
#include "ui/widgets/NewSearchTextInput.h"

#include "ui/styles/views/InputStyles.h"

namespace velmora {

void NewSearchTextInput::setText(const QString& text) {
  newText_ = text;
  invalidateProperties();
}

void NewSearchTextInput::setPrompt(const QString& prompt) {
  prompt_ = prompt;
  invalidateProperties();
}

void NewSearchTextInput::setBorderColor(QRgb color) {
  borderColor_ = color;
  invalidateDisplayList();
}

void NewSearchTextInput::createChildren() {
  Component::createChildren();
  icon_ = add<Group>();
  icon_->setBackgroundColor(0xFFFFFF);
  icon_->mouseEnabled = icon_->mouseChildren = false;
  icon_->add<BitmapImage>("resource3_0/icon/search.png");
  textInput = add<TextInput>(views::SearchInputStyle, prompt_);
  textInput->setMaxChars(maxChars);
  textInput->addEventListener(EventObject::CHANGE, listener(this, &NewSearchTextInput::onChange));
}

void NewSearchTextInput::commitProperties() {
  Component::commitProperties();
  textInput->setPrompt(prompt_);
  // Takes the pending text out, so that it is applied once. Otherwise a later pass, such as one
  // after setPrompt(), would overwrite what the user has typed since. An empty text is still
  // applied, because only nullopt means that nothing is pending.
  if (const auto text = std::exchange(newText_, {})) textInput->setText(*text);
}

void NewSearchTextInput::layoutContents(double width, double height) {
  Component::layoutContents(width, height);
  // The icon needs its size first, since the next line reads it to centre the icon in a square at
  // the left end.
  setElementSize(*icon_, NONE, NONE);
  setElementPosition(*icon_, (height - icon_->width()) / 2, (height - icon_->height()) / 2);
  setElementPosition(*textInput, height, 0);
  setElementSize(*textInput, width - height, height);
}

void NewSearchTextInput::drawBackground(double width, double height) {
  Component::drawBackground(width, height);
  graphics().drawRoundGround(width, height, 10, 0xFFFFFF);
  graphics().endFill();
  if (!borderColor_) return;
  graphics().lineStyle(1, *borderColor_);
  // The inset of 0.5 keeps the line, which is 1 wide, wholly inside the field.
  graphics().drawRoundRect(0.5, 0.5, width - 1, height - 1, 10);
}

void NewSearchTextInput::onChange(EventObject&) {
  if (isShowClearButton_) invalidateDisplayList();
  dispatchEvent(SearchInputEvent(SearchInputEvent::CHANGE, true));
}

}  // namespace velmora

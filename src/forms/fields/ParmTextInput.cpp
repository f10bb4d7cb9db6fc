/*
 * Adapts a one-line and a multi-line text field to the form. Both share setTyping() for the keys
 * that control typing, and both call commitValue() when the merchant leaves them. They differ in
 * judging: the one-line field uses the check of ShownParm, the area its own.
 */
#include "forms/fields/ParmTextInput.h"

#include "forms/fields/FieldRule.h"
#include "runtime/DLogger.h"
#include "ui/styles/views/InputStyles.h"

namespace velmora {
namespace {

constexpr double INPUT_PERCENT = 80, AREA_PERCENT = 95;  // of the row's height
constexpr int AREA_FONT_SIZE = 35;

void setTyping(TextField& field, const QString& key, const QString& value) {
  if (key == "prompt") field.setPrompt(value);
  // A negative number, or a text that is not a number, gives 0.
  if (key == "maxChars") field.setRule(&TextRules::maxChars, std::max(0, value.toInt()));
  if (key == "restrict") field.setRule(&TextRules::restrict, value);
  if (key == "softKeyboardType") field.setRule(&TextRules::softKeyboardType, value);
  // Any value but exactly "true" makes the field read-only.
  if (key == "isCanEdit") field.setRule(&TextRules::editable, value == "true");
}

}  // namespace

ParmTextInput::ParmTextInput() {
  setStyle(views::PostTextInputStyle);
  setEditSkin(TextInputSkin);
  setPercentHeight(INPUT_PERCENT);
  setPaddingLeft(TEXT_INSET);
  // Pressing enter and then leaving the field reports one commit, since commitValue() ignores an
  // unchanged text.
  for (const char* type : {TextField::ENTER, Stage::FOCUS_OUT})
    addEventListener(type, [this](EventObject&) { commitValue(); });
}

void ParmTextInput::setProperty(const QString& key, const QString& value) {
  // On iOS the field gets an empty prompt in place of the template's.
  setTyping(*textField, key, isIOS && key == "prompt" ? QString() : value);
  // The number keyboard of iOS has no decimal point.
  if (isIOS&& restrict().contains('.')) setSoftKeyboardType("punctuation");
  if (key == "im_FontSize") setLook("fontSize", value);
  ShownParm::setProperty(key, value);
}

ParmTextArea::ParmTextArea() {
  im_FontSize(AREA_FONT_SIZE);
  im_FontColor(FILLED_IN);
  setPercentHeight(AREA_PERCENT);
  addEventListener(Stage::FOCUS_OUT, [this](EventObject&) { commitValue(); });
}

QString ParmTextArea::judgeWithRegexs() {
  // An optional area may stay empty, so its rules are not tried and nothing is logged.
  if (param.isNull && text().isEmpty()) return {};
  for (const auto& [regexText, errorText] : param.unitParameterRegexs) {
    if (isFoundIn(text(), regexText)) continue;
    DLogger::log(errorText);
    DLogger::log(errorText + ':' + regexText);
  }
  return {};
}

void ParmTextArea::setProperty(const QString& key, const QString& value) {
  setTyping(*this, key, value);
  ShownParm::setProperty(key, value);
}

void ParmTextArea::setLook(const QString& key, const QString& value) {
  // Starting from an empty style leaves only the property named by the key set, so the other one
  // keeps its current value.
  const Style look = restyled({}, key, value);
  if (look.fontSize) im_FontSize(*look.fontSize);
  if (look.fontColor) im_FontColor(*look.fontColor);
}

}  // namespace velmora

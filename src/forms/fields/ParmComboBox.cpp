/*
 * Overlays two labels, one for the chosen value and one for the prompt, with an arrow at the right
 * edge. Each new text passes through showText(), which swaps the labels and reports the change.
 * The checks come from ShownParm; this class adds the move of the focus and the logging of broken
 * rules.
 */
#include "forms/fields/ParmComboBox.h"

#include "runtime/DLogger.h"
#include "runtime/Stage.h"
#include "ui/component/BitmapImage.h"
#include "ui/styles/InputStyles.h"

namespace velmora {
namespace {

constexpr double COMBO_PERCENT = 80;  // height of the field, in percent of its row's height
constexpr double ROOM_FOR_ARROW = 44;
constexpr int COMBO_FONT_SIZE = 35;
constexpr QRgb PROMPT_COLOR = 0x99928D;

}  // namespace

ParmComboBox::ParmComboBox() : value_(addText(FILLED_IN)), prompt_(addText(PROMPT_COLOR)) {
  // Taps on the labels or the arrow thus count as taps on the field itself.
  mouseChildren = false;
  setPercentWidth(100);
  setPercentHeight(COMBO_PERCENT);
  const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(0);
}

std::shared_ptr<Label> ParmComboBox::addText(QRgb color) {
  const auto label = add<Label>(Style{.color = color, .size = COMBO_FONT_SIZE, .fontName = fonts::LIGHT});
  label->setLeft(TEXT_INSET);
  label->setRight(ROOM_FOR_ARROW);
  label->setVerticalCenter(0);
  return label;
}

void ParmComboBox::showText(const QString& text) {
  // The same text again sends no CHANGE, for example when describeAs() shows an unchanged value
  // once more.
  if (text == value_->text()) return;
  value_->setText(text);
  prompt_->setVisible(text.isEmpty());
  dispatchEvent(EventObject(EventObject::CHANGE));
}

QString ParmComboBox::judgeWithRegexs() {
  const QString objection = ShownParm::judgeWithRegexs();
  // stage() is null while the field is not on display; then there is no focus to move.
  if (!objection.isEmpty() && stage()) stage()->setFocus(this);
  return objection;
}

void ParmComboBox::onBroken(const UnitParameterRegex& rule) {
  DLogger::log(rule.errorText);
  DLogger::log(rule.errorText + ':' + rule.regexText + ':' + defaultValue());
}

void ParmComboBox::setProperty(const QString& key, const QString& value) {
  if (key == "prompt") prompt_->setText(value);
  ShownParm::setProperty(key, value);
}

void ParmComboBox::setLook(const QString& key, const QString& value) {
  value_->setStyle(restyled(*value_->style(), key, value));
  // The prompt follows each change of style except the color, so that it stays distinct from a
  // filled-in value.
  if (key != "color") prompt_->setStyle(restyled(*prompt_->style(), key, value));
}

void ParmDateComboBox::setDefaultValue(const QString& value) {
  const QStringList parts = value.split('|');
  // The month is padded to two digits: "2024|11" becomes "202411". A value without '|' passes
  // unchanged.
  ParmComboBox::setDefaultValue(parts.size() < 2 ? value : parts[0] + QString::asprintf("%02d", parts[1].toInt()));
}

}  // namespace velmora

/*
 * Supplies the parts that the calculators' forms and results share: number formats, a row for
 * typing a number, blocks of figures, the button and the note. A form reads its rows as numbers
 * when the button is tapped, and a result screen passes formatted texts to addFigures().
 */
#include "house/calculators/CalculatorScreen.h"

namespace velmora {
namespace {

constexpr Style NUMBER_INPUT{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = 0x40352D};
constexpr Style FIGURE_VALUE{.color = 0xF0A422, .size = 34, .fontName = fonts::MEDIUM};
constexpr Style NOTE{.color = 0xB2ACA8, .size = 26, .fontName = fonts::LIGHT, .wordWrap = true};
constexpr Style TaxBtnTextStyle{.color = 0xFFFFFF, .size = 40};
constexpr Style TaxButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, TaxBtnTextStyle);
constexpr Style UNIT{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "right"};
constexpr double ABOVE_CALCULATE = 24, CALCULATE_HEIGHT = 92, INPUT_WIDTH = 300, INPUT_HEIGHT = 80, UNIT_WIDTH = 96;
constexpr int MOST_DIGITS = 9;

}  // namespace

QString shortestDecimal(double number) {
  return QString::number(number, 'f', QLocale::FloatingPointShortest);
}

// Rounds halves up: 1.005 becomes "1.01", although its binary value is slightly less than 1.005.
QString twoDecimals(double number) {
  // The factor lifts a product that lies just below a half. 1.005 * 100 gives about
  // 100.49999999999999, which would round to 100; with the factor it passes 100.5 and rounds to
  // 101.
  constexpr double SPARE = 1 + 1e-13;
  return QString::number(std::round(number * 100 * SPARE) / 100, 'f', 2);
}

CalculatorInputRow::CalculatorInputRow(const QString& caption, const QString& prompt, const QString& unit)
    : DetailRow(caption), input_(add<TextInput>(NUMBER_INPUT, prompt)) {
  input_->setSize(INPUT_WIDTH, INPUT_HEIGHT);
  input_->setRestrict("0-9.");
  input_->setMaxChars(MOST_DIGITS);
  input_->setSoftKeyboardType(isIOS ? "punctuation" : "number");
  add<Label>(UNIT, unit)->setWidth(UNIT_WIDTH);
}

// In a narrow window the input field becomes narrower, so that the unit stays visible.
void CalculatorInputRow::layoutContents(double width, double height) {
  // Caption, input and unit stand side by side, hence two gaps. The width must be set before the
  // base class lays out the row. If nothing is left, clamp() yields 0, not a negative width.
  const double room = width - paddingLeft() - paddingRight() - 2 * gap() - caption->preferredWidth() - UNIT_WIDTH;
  input_->setWidth(std::clamp(room, 0.0, INPUT_WIDTH));
  DetailRow::layoutContents(width, height);
}

double CalculatorInputRow::textinputTextTransformToNumber() const {
  const double typed = input_->text().toDouble();
  return std::isfinite(typed) && typed > 0 ? typed : 0;
}

void CalculatorScreen::addFigures(const std::vector<Figure>& figures) {
  const auto block = addBlock();
  for (const Figure& figure : figures) block->add<DetailRow>(figure.caption)->add<Label>(FIGURE_VALUE, figure.value);
}

void CalculatorScreen::addCalculateButton(std::function<void()> calculate) {
  const auto calculateBtn = addButton(TaxButtonStyle, "开始计算", std::move(calculate));
  calculateBtn->setHeight(CALCULATE_HEIGHT);
  calculateBtn->setTop(ABOVE_CALCULATE);
}

void CalculatorScreen::addNote(const QString& text) {
  addInset<Label>(NOTE, text);
}

}  // namespace velmora

#include "house/calculators/CalculatorScreen.h"

#include "runtime/Scroller.h"

namespace velmora {
namespace {

constexpr Style NUMBER_INPUT{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = 0x40352D};
constexpr Style FIGURE_VALUE{.color = 0xF0A422, .size = 34, .fontName = fonts::MEDIUM};
constexpr Style NOTE{.color = 0xB2ACA8, .size = 26, .fontName = fonts::LIGHT, .wordWrap = true};
constexpr Style TaxBtnTextStyle{.color = 0xFFFFFF, .size = 40};
constexpr Style TaxButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, TaxBtnTextStyle);
constexpr Style UNIT{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "right"};
constexpr QRgb CALCULATOR_GROUND = 0xF5F2F0;
constexpr double BLOCK_GAP = 24, INSET_MARGIN = 30, CALCULATE_HEIGHT = 92, INPUT_WIDTH = 300, INPUT_HEIGHT = 80,
                 UNIT_WIDTH = 96;
constexpr int MOST_DIGITS = 9;

}  // namespace

QString shortestDecimal(double number) {
  return QString::number(number, 'f', QLocale::FloatingPointShortest);
}

// Halves go up, also where their binary form lies just below them.
QString twoDecimals(double number) {
  constexpr double SPARE = 1 + 1e-13;
  return QString::number(std::round(number * 100 * SPARE) / 100, 'f', 2);
}

CalculatorInputRow::CalculatorInputRow(const QString& caption, const QString& prompt, const QString& unit)
    : DetailRow(caption), input_(add<TextInput>(NUMBER_INPUT, prompt)) {
  input_->setWidth(INPUT_WIDTH);
  input_->setHeight(INPUT_HEIGHT);
  input_->setRestrict("0-9.");
  input_->setMaxChars(MOST_DIGITS);
  input_->setSoftKeyboardType(isIOS ? "punctuation" : "number");
  add<Label>(UNIT, unit)->setWidth(UNIT_WIDTH);
}

// In a narrow window the field gives way to what its number means.
void CalculatorInputRow::layoutContents(double width, double height) {
  const double room = width - paddingLeft() - paddingRight() - 2 * gap() - caption->preferredWidth() - UNIT_WIDTH;
  input_->setWidth(std::clamp(room, 0.0, INPUT_WIDTH));
  DetailRow::layoutContents(width, height);
}

double CalculatorInputRow::textinputTextTransformToNumber() const {
  const double typed = input_->text().toDouble();
  return std::isfinite(typed) && typed > 0 ? typed : 0;
}

CalculatorScreen::CalculatorScreen(const QString& title) : Screen(title) {
  setBackgroundColor(CALCULATOR_GROUND);
  column_->setGap(BLOCK_GAP);
  column_->setPaddingTop(BLOCK_GAP);
  column_->setPaddingBottom(BLOCK_GAP);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(column_);
}

std::shared_ptr<VGroup> CalculatorScreen::addBlock() {
  const auto block = column_->add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(0);
  return block;
}

std::shared_ptr<HGroup> CalculatorScreen::addInset() {
  const auto inset = column_->add<HGroup>();
  inset->setPercentWidth(100);
  inset->setPaddingLeft(INSET_MARGIN);
  inset->setPaddingRight(INSET_MARGIN);
  return inset;
}

void CalculatorScreen::addFigures(const std::vector<Figure>& figures) {
  const auto block = addBlock();
  for (const Figure& figure : figures) block->add<DetailRow>(figure.caption)->add<Label>(FIGURE_VALUE, figure.value);
}

void CalculatorScreen::addCalculateButton(std::function<void()> calculate) {
  const auto inset = addInset();
  inset->setPaddingTop(BLOCK_GAP);
  const auto calculateBtn = inset->add<Button>(TaxButtonStyle, "开始计算");
  calculateBtn->setPercentWidth(100);
  calculateBtn->setHeight(CALCULATE_HEIGHT);
  calculateBtn->addEventListener(TouchEvent::CLICK, [calculate = std::move(calculate)](EventObject&) { calculate(); });
}

void CalculatorScreen::addNote(const QString& text) {
  addInset()->add<Label>(NOTE, text)->setPercentWidth(100);
}

}  // namespace velmora

/*
 * Builds the error frame from a padded label and an outline that is redrawn for the size of the
 * group.
 */
#include "car/board/form/ErrorTipsForCar.h"

#include "ui/component/Label.h"

namespace velmora {
namespace {

constexpr QRgb ERROR_RED = 0xF54F40;
constexpr double ERROR_ACROSS = 10, ERROR_DOWN = 5, ERROR_LINE = 2, ERROR_ROUND = 12;
constexpr Style ERROR_WORDS{.color = ERROR_RED, .size = 24, .fontName = fonts::LIGHT};

}  // namespace

ErrorTipsForCar::ErrorTipsForCar(const QString& text) {
  // Taps pass through the frame, so they reach the field below it.
  mouseEnabled = mouseChildren = false;
  setPadding(ERROR_ACROSS, ERROR_DOWN);
  add<Label>(ERROR_WORDS, text);
  setShown(false);
}

void ErrorTipsForCar::drawBackground(double width, double height) {
  graphics().clear();
  graphics().lineStyle(ERROR_LINE, ERROR_RED);
  // A stroke is centred on its path: inset by 1, the line of width 2 covers 0 to 2 and stays
  // inside the bounds.
  graphics().drawRoundRect(ERROR_LINE / 2, ERROR_LINE / 2, width - ERROR_LINE, height - ERROR_LINE, ERROR_ROUND);
}

}  // namespace velmora

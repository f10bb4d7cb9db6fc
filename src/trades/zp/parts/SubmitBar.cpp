/*
 * Lays out a full-width bar with one button, and paints its ground and the line along its top
 * edge.
 */
#include "zp/parts/SubmitBar.h"

#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double SUBMIT_HEIGHT = 88;
constexpr QRgb SUBMIT_GROUND = 0xFFFFFF, SUBMIT_LINE = 0xE0DBD7;

}  // namespace

SubmitBar::SubmitBar(const QString& caption, std::function<void()> submit)
    : submitButton(add<Button>(styles::YellowButton_34, caption)) {
  fillWidth(HEIGHT);
  setBottom(0);
  submitButton->setSides(MARGIN);
  submitButton->setHeight(SUBMIT_HEIGHT);
  // Leaves (128 - 88) / 2 = 20 above and below the button.
  submitButton->setVerticalCenter(0);
  submitButton->tapGuardMs = DOUBLE_TAP_MS;
  submitButton->addEventListener(TouchEvent::CLICK, [submit = std::move(submit)](EventObject&) { submit(); });
}

void SubmitBar::drawBackground(double width, double height) {
  graphics().drawGround(width, height, SUBMIT_GROUND);
  // Drawn after the ground, which would otherwise cover the line.
  graphics().beginFill(SUBMIT_LINE);
  graphics().drawRect(0, 0, width, 1);
}

}  // namespace velmora

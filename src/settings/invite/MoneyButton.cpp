/*
 * Draws the wallet as an ellipse with a caption above the amount; at its preset size of 190 by 190
 * it is a circle.
 */
#include "settings/invite/MoneyButton.h"

#include "settings/invite/InviteStyles.h"

namespace velmora {
namespace {

constexpr double BADGE_SIZE = 190, BADGE_CAPTION_TOP = 44, BADGE_AMOUNT_TOP = 84;

}  // namespace

MoneyButton::MoneyButton()
    : caption_(add<Label>(views::MoneyButtonPackageLabelStyle, "我的钱包")),
      amount_(add<Label>(views::MoneyButtonMoneyLabelStyle)) {
  // Taps on the labels count as taps on the button itself.
  mouseChildren = false;
  setSize(BADGE_SIZE, BADGE_SIZE);
}

void MoneyButton::layoutContents(double width, double height) {
  // The caption takes the 40 from 44 to 84, and at height 190 the amount gets the remaining 106.
  setElementPosition(*caption_, 0, BADGE_CAPTION_TOP);
  setElementSize(*caption_, width, BADGE_AMOUNT_TOP - BADGE_CAPTION_TOP);
  setElementPosition(*amount_, 0, BADGE_AMOUNT_TOP);
  setElementSize(*amount_, width, height - BADGE_AMOUNT_TOP);
}

void MoneyButton::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(state() == BUTTON_DOWN ? 0xD9622B : 0xFF7A3D);
  graphics().drawEllipse(0, 0, width, height);
}

}  // namespace velmora

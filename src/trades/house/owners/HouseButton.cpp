/*
 * Draws the pill-shaped button of an owner's listing and the line with the owner's number. The
 * look of the button depends on two inputs, the state last given to show() and whether the button
 * is pressed. A change of either invalidates the properties, and commitProperties() then sets the
 * text colour and invalidates the drawing in turn, so that text and background change together.
 */
#include "house/owners/HouseButton.h"

#include "runtime/UserInput.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// The look of the button. While it is pressed, it is filled with its border colour and has a white text.
struct Pill {
  const char* text;
  QRgb borderColor, bgColor, textColor;
};
constexpr Pill TO_GRAB{"赶紧抢>", 0x0FB3EA, 0xFFFFFF, 0x0FB3EA};
constexpr Pill TO_CALL{"联系业主", 0xFFB53E, 0xFFFFFF, 0xFFB53E};
constexpr Pill TOO_LATE{"来晚啦:(", 0xE0D9CE, 0xE0D9CE, 0x66452E};
constexpr QRgb PRESSED_TEXT = 0xFFFFFF;
constexpr int PILL_TEXT_SIZE = 30;
constexpr double PILL_BORDER = 2, RECEIVER_GAP = 7;
constexpr Style OPEN_NUMBER{.color = 0xFFB53E, .size = 26, .fontName = fonts::MEDIUM};

const Pill& pillFor(House::State state) {
  // VALID and CONTACT share the last pill, so a broker who has already called the owner can still
  // call again.
  return state == House::NORMAL ? TO_GRAB : state == House::INVALID ? TOO_LATE : TO_CALL;
}

}  // namespace

HouseButton::HouseButton() {
  mouseChildren = false;
  tapGuardMs = DOUBLE_TAP_MS;
  setSize(WIDTH, HEIGHT);
}

void HouseButton::show(House::State state) {
  // The caption decides what a tap means, so a tap that began under the old one must not count for
  // the new one, for example a tap to grab that would end as a call.
  if (std::exchange(shown_, state) != state) ignoreOngoingTaps(*this);
  setText(pillFor(state).text);
  invalidateProperties();
}

void HouseButton::setState(const QString& state) {
  ButtonBase::setState(state);
  invalidateProperties();
}

void HouseButton::commitProperties() {
  label_->setStyle(
      {.color = down() ? PRESSED_TEXT : pillFor(shown_).textColor, .size = PILL_TEXT_SIZE, .fontName = fonts::MEDIUM});
  invalidateDisplayList();
}

void HouseButton::layoutContents(double width, double height) {
  setElementSize(*label_, NONE, NONE);
  setElementCenter(*label_, width, height - 2 * PILL_BORDER);
}

void HouseButton::drawBackground(double width, double height) {
  const Pill& pill = pillFor(shown_);
  const double inner = height - 2 * PILL_BORDER;
  // The border is the rim of this larger shape that the smaller one leaves visible. At 182 by 69,
  // the inner shape is 178 by 65 and starts at (2, 2).
  graphics().drawRoundGround(width, height, height, pill.borderColor);
  graphics().beginFill(down() ? pill.borderColor : pill.bgColor);
  graphics().drawRoundRect(PILL_BORDER, PILL_BORDER, width - 2 * PILL_BORDER, inner, inner);
}

SignedLabel::SignedLabel() {
  setGap(RECEIVER_GAP);
  setVerticalAlign(BoxLayout::MIDDLE);
}

void SignedLabel::show(const House& house) {
  icon_->setSource(house.isHis() ? "resource3_0/house/phoneIcon.png" : "resource3_0/house/disablePhoneIcon.png");
  number_->setStyle(house.isHis() ? OPEN_NUMBER : styles::GrayLabel_26);
  number_->setText(house.shownPhone());
}

}  // namespace velmora

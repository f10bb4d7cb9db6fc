/*
 * Lays out and paints a share button: a picture centred above its caption, on a background that
 * shows only while the button is pressed.
 */
#include "screens/share/ShareButton.h"

namespace velmora {
namespace {

constexpr double DISC = 104, DISC_TOP = 20, CAPTION_TOP = 136, OVERLAY_ROUNDING = 24;
constexpr Style TARGET_CAPTION{.color = 0x40352D, .size = 24, .fontName = fonts::LIGHT, .textfieldautosize = "center"};

}  // namespace

ShareButton::ShareButton(const QString& picture, const QString& caption)
    : picture_(add<BitmapImage>("resource3_0/share/" + picture + ".png")),
      caption_(add<Label>(TARGET_CAPTION, caption)) {
  mouseChildren = false;
  fillWidth(HEIGHT);
}

void ShareButton::layoutContents(double width, double height) {
  setElementSize(*picture_, DISC, DISC);
  setElementPosition(*picture_, (width - DISC) / 2, DISC_TOP);
  // The caption gets what is left below CAPTION_TOP: 54 of the 190 units of HEIGHT. The picture
  // ends at 20 + 104 = 124, which is 12 above it.
  setElementSize(*caption_, width, height - CAPTION_TOP);
  setElementPosition(*caption_, 0, CAPTION_TOP);
}

void ShareButton::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, OVERLAY_ROUNDING, 0x40352D, state() == BUTTON_DOWN ? 0.12 : 0);
}

}  // namespace velmora

/*
 * Switches the pop-up between its busy sign, picture and error text according to the mode given to
 * show(), and lets an error fade until hide() makes it invisible and resets the alpha.
 */
#include "chat/view/input/VoicePopTipTool.h"

namespace velmora {
namespace {

constexpr Style TEXT{
    .color = 0xFFFFFF, .size = 28, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};

}  // namespace

VoicePopTipTool::VoicePopTipTool()
    : busy_(add<BusyIndicator>(64, 0xFFFFFF)), picture_(add<BitmapImage>()), text_(add<Label>(TEXT)) {
  mouseEnabled = mouseChildren = false;
  setVisible(false);
}

void VoicePopTipTool::show(const QString& mode, const QString& picture, const QString& text) {
  // Stops the fade of an earlier error, which would otherwise keep lowering the alpha and then
  // hide the new content.
  fade_.stop();
  setAlpha(1);
  setVisible(true);
  busy_->setVisible(mode == SHOW_BUSY);
  picture_->setVisible(mode != SHOW_BUSY);
  if (picture_->visible()) picture_->setSource(picture);
  text_->setVisible(mode == SHOW_ERROR);
  text_->setText(text);
  invalidateDisplayList();
  if (mode == SHOW_ERROR)
    fade_.run(
        1, 0, {1, Easing::linear, 1}, [this](double alpha) { setAlpha(alpha); }, [this] { hide(); });
}

void VoicePopTipTool::hide() {
  fade_.stop();
  setVisible(false);
  busy_->setVisible(false);
  setAlpha(1);
}

void VoicePopTipTool::layoutContents(double width, double height) {
  // foot is the space kept for the text: with a text 34 high it is 46, so at a height of 240 the
  // picture is centred in the upper 194 and the text starts at 240 - 46 - 8 = 186.
  const double lines = getElementPreferredHeight(*text_), foot = text_->visible() ? lines + 12 : 0;
  for (Element* part : std::initializer_list<Element*>{busy_.get(), picture_.get()}) {
    setElementSize(*part, NONE, NONE);
    setElementPosition(*part, std::round((width - part->width()) / 2),
                       std::round((height - foot - part->height()) / 2));
  }
  setElementSize(*text_, width, lines);
  setElementPosition(*text_, 0, height - foot - 8);
}

void VoicePopTipTool::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, 48, 0x2B2420, 0.86);
}

}  // namespace velmora

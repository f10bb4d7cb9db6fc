/*
 * Styles a filter's caption and arrow by whether it is open, and fits the caption into the width
 * left beside the arrow before the group places both.
 */
#include "zp/search/FilterButton.h"

#include "ui/widgets/TailedLabel.h"

namespace velmora {
namespace {

constexpr double ARROW_GAP = 6, ARROW_ROOM = 28 + ARROW_GAP, CAPTION_MARGIN = 8;
constexpr Style ZPBlackCenterLabel{.color = 0x000000, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPBlueLabel{.color = 0xFF8C00, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};

}  // namespace

FilterButton::FilterButton() {
  mouseChildren = false;
  setBackgroundColor(0xFFFFFF);
  setGap(ARROW_GAP);
  setHorizontalAlign(BoxLayout::MIDDLE);
  setVerticalAlign(BoxLayout::MIDDLE);
  // Gives the label its first style and the image its first picture; both are created without.
  setSelected(false);
}

void FilterButton::setSelected(bool selected) {
  imLabel->setStyle(selected ? ZPBlueLabel : ZPBlackCenterLabel);
  image->setSource(selected ? "resource3_0/zp/tab_up.png" : "resource3_0/zp/tab_down.png");
}

void FilterButton::layoutContents(double width, double height) {
  // At width 200 the caption gets 200 - 34 - 16 = 150. Below 50 the room would be negative, so it
  // stops at 0.
  const double room = std::max(0.0, width - ARROW_ROOM - 2 * CAPTION_MARGIN);
  fitInto(room, *ZPBlueLabel.size, {imLabel});
  imLabel->setMaxSize(room, height);
  HGroup::layoutContents(width, height);
}

}  // namespace velmora

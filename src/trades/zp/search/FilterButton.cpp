#include "zp/search/FilterButton.h"

namespace velmora {
namespace {

constexpr double LONGEST_CAPTION = 140, ARROW_GAP = 6;
constexpr Style ZPBlackCenterLabel{.color = 0x000000, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPBlueLabel{.color = 0xFF8C00, .size = 32, .fontName = fonts::LIGHT, .maxLines = 1};

}  // namespace

FilterButton::FilterButton() {
  mouseChildren = false;
  setBackgroundColor(0xFFFFFF);
  setGap(ARROW_GAP);
  setHorizontalAlign(BoxLayout::MIDDLE);
  setVerticalAlign(BoxLayout::MIDDLE);
  imLabel->setMaxSize(LONGEST_CAPTION, LONGEST_CAPTION);
  setSelected(false);
}

void FilterButton::setSelected(bool selected) {
  imLabel->setStyle(selected ? ZPBlueLabel : ZPBlackCenterLabel);
  image->setSource(selected ? "resource3_0/zp/tab_up.png" : "resource3_0/zp/tab_down.png");
}

}  // namespace velmora

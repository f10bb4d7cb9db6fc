#include "zp/search/FilterButton.h"

namespace velmora {
namespace {

constexpr double ARROW_GAP = 6, ARROW_ROOM = 28 + ARROW_GAP;
constexpr Style ZPBlackCenterLabel{.color = 0x000000, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPBlueLabel{.color = 0xFF8C00, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};

}  // namespace

FilterButton::FilterButton() {
  mouseChildren = false;
  setBackgroundColor(0xFFFFFF);
  setGap(ARROW_GAP);
  setHorizontalAlign(BoxLayout::MIDDLE);
  setVerticalAlign(BoxLayout::MIDDLE);
  setSelected(false);
}

void FilterButton::setSelected(bool selected) {
  imLabel->setStyle(selected ? ZPBlueLabel : ZPBlackCenterLabel);
  image->setSource(selected ? "resource3_0/zp/tab_up.png" : "resource3_0/zp/tab_down.png");
}

void FilterButton::layoutContents(double width, double height) {
  imLabel->setMaxSize(std::max(0.0, width - ARROW_ROOM), height);
  HGroup::layoutContents(width, height);
}

}  // namespace velmora

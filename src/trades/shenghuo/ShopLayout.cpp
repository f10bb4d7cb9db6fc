/*
 * Builds the boxes from which the shop's screens are put together. Each adding function attaches
 * its box to the parent and returns the inner container, so that the caller can go on filling it.
 */
#include "shenghuo/ShopLayout.h"

#include "runtime/Scroller.h"

namespace velmora::ShopLayout {
namespace {

constexpr double GAP_IN_LINE = 16;

}  // namespace

void pad(BoxGroup& group, double padding) {
  group.setPaddingTop(padding);
  group.setPaddingBottom(padding);
  group.setPaddingLeft(padding);
  group.setPaddingRight(padding);
}

std::shared_ptr<VGroup> addColumn(Element& parent, double padding, double gap) {
  const auto column = parent.add<VGroup>();
  column->setPercentWidth(100);
  column->setGap(gap);
  pad(*column, padding);
  return column;
}

// Returns the column and not the scroller, so that whatever the caller adds scrolls. The column is
// not added to the parent itself: it gets there as the scroller's viewport.
std::shared_ptr<VGroup> addScrollingColumn(Element& parent, double padding, double gap) {
  const auto scroller = parent.add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  const auto column = std::make_shared<VGroup>();
  column->setGap(gap);
  pad(*column, padding);
  scroller->setViewport(column);
  return column;
}

std::shared_ptr<HGroup> addLine(Element& parent) {
  const auto line = parent.add<HGroup>();
  line->setPercentWidth(100);
  line->setGap(GAP_IN_LINE);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  return line;
}

// Held at its top and bottom edges: with a top of 100 in a parent 800 high, 700 remain.
std::shared_ptr<Group> addArea(Element& parent, double top) {
  const auto area = parent.add<Group>();
  area->setPercentWidth(100);
  area->setTop(top);
  area->setBottom(0);
  return area;
}

}  // namespace velmora::ShopLayout

/*
 * Draws a two-part switch and keeps its index, label styles and background in step. Taps and
 * outside callers both go through selectedIndex(), which restyles the labels, requests a redraw
 * and then reports the change if asked to. The selected half is white with orange text, the other
 * half orange with white text.
 */
#include "ui/tabs/MyClientTab.h"

#include "events/ViewEvents.h"

namespace velmora {
namespace {

constexpr double WIDTH = 300, HEIGHT = 56, ROUND = 8, BORDER = 2;
constexpr QRgb ACCENT = 0xFFAF24;
constexpr Style MyClientTabNormalStyle{.color = 0xFFFFFF, .size = 26, .fontName = fonts::LIGHT};
constexpr Style MyClientTabSelectedStyle{.color = 0xF0A422, .size = 26, .fontName = fonts::LIGHT};

const Style& styleOf(bool selected) {
  return selected ? MyClientTabSelectedStyle : MyClientTabNormalStyle;
}

}  // namespace

// The first label starts out selected, to match the initial index_ of 0.
MyClientTab::MyClientTab(const QString& first, const QString& second)
    : lab1(std::make_shared<Label>(styleOf(true), first)), lab2(std::make_shared<Label>(styleOf(false), second)) {
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, listener(this, &MyClientTab::onTap));
}

void MyClientTab::selectedIndex(int index, bool notify) {
  if (index != 0 && index != 1) return;
  index_ = index;
  lab1->setStyle(styleOf(index == 0));
  lab2->setStyle(styleOf(index == 1));
  invalidateDisplayList();
  // Passing false lets a caller set the switch without triggering its own listener. The event
  // comes last, so listeners already see the new index.
  if (!notify) return;
  MyClientEvent event(MyClientEvent::TAB_INDEX_CHANGE, true);
  event.index = index;
  dispatchEvent(event);
}

void MyClientTab::createChildren() {
  Component::createChildren();
  addChild(lab1);
  addChild(lab2);
}

void MyClientTab::measure() {
  setMeasuredSize(WIDTH, HEIGHT);
}

void MyClientTab::layoutContents(double width, double height) {
  // The labels are centred at one and three quarters of the width: at 300 pixels, at 75 and 225.
  double middle = width / 4;
  for (Label* const label : {lab1.get(), lab2.get()}) {
    const double wide = getElementPreferredWidth(*label), high = getElementPreferredHeight(*label);
    setElementSize(*label, wide, high);
    setElementPosition(*label, std::round(middle - wide / 2), std::round((height - high) / 2));
    middle += width / 2;
  }
}

void MyClientTab::drawBackground(double width, double height) {
  // The inner radius is smaller by the width of the border, so that the border keeps its thickness
  // around the corners. For 300 x 56 pixels, inner is 6, half is 148 and high is 52, and the right
  // half starts at x = 150.
  const double inner = ROUND - BORDER;
  const double half = (width - 2 * BORDER) / 2, high = height - 2 * BORDER;
  graphics().clear();
  graphics().beginFill(0xFFFFFF);
  graphics().drawRoundRectComplex(0, 0, width, height, ROUND, ROUND, ROUND, ROUND);
  // Fills the side that is not selected with the orange of the header bar around it. A white border remains.
  graphics().beginFill(ACCENT);
  if (index_ == 0)
    graphics().drawRoundRectComplex(BORDER + half, BORDER, half, high, 0, inner, 0, inner);
  else
    graphics().drawRoundRectComplex(BORDER, BORDER, half, high, inner, 0, inner, 0);
}

}  // namespace velmora

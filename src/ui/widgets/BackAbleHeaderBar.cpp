/*
 * Lays out and paints a header bar whose title stays centred between the buttons at its ends.
 * layoutContents() lets Group place the children first, then derives the title's room from the
 * visible buttons, and last has keepClear() shift or narrow the centred children. A tap on
 * returnBtn reaches returnBtnClickHandler(), which passes it on as BACK.
 */
#include "ui/widgets/BackAbleHeaderBar.h"

#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/TailedLabel.h"

namespace velmora {
namespace {

constexpr double MIDDLE_GAP = 12, LEAST_SIDE = 150. / 720;  // LEAST_SIDE is a share of the bar's width
constexpr Style TITLE{.color = 0xFFFFFF, .size = 36, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};

// Places `middle` in the middle of the bar. If it would cover a button there, moves it aside, or makes it narrower.
void keepClear(const Container& bar, Element& middle) {
  double from = 0, to = bar.width();
  for (int at = 0; at < bar.numChildren(); ++at) {
    const Element& button = *bar.childAt(at);
    if (&button == &middle || !button.visible() || dynamic_cast<const Label*>(&button)) continue;
    if (button.x() + button.width() / 2 < bar.width() / 2)
      from = std::max(from, button.x() + button.width() + MIDDLE_GAP);
    else
      to = std::min(to, button.x() - MIDDLE_GAP);
  }
  const double wide = std::clamp(to - from, 0.0, middle.width());
  middle.setLayoutSize(wide, middle.height());
  // With a bar of 720 and one button that ends at 150, `from` is 162 and `to` is 720. An element
  // 500 wide would start at 110, so it moves to 162. The inner max keeps the bounds of the clamp
  // in order when no room is left and `to` lies before `from`.
  middle.move(std::round(std::clamp((bar.width() - wide) / 2, from, std::max(from, to - wide))), middle.y());
}

}  // namespace

BackAbleHeaderBar::BackAbleHeaderBar(const QString& title)
    : returnBtn(std::make_shared<Button>(views::BackButtonStyle, "返回")),
      titleLabel(std::make_shared<Label>(TITLE, title)) {
  fillWidth(headBarHeight);
  returnBtn->showIcon = true;
  returnBtn->setIcon("resource3_0/icon/back.png");
  returnBtn->addEventListener(TouchEvent::CLICK, listener(this, &BackAbleHeaderBar::returnBtnClickHandler));
}

void BackAbleHeaderBar::createChildren() {
  Group::createChildren();
  returnBtn->setTop(headBarTop);
  returnBtn->setHeight(headBarContentHeight);
  addElement(titleLabel);
  addElement(returnBtn);
}

void BackAbleHeaderBar::layoutContents(double width, double height) {
  Group::layoutContents(width, height);
  // Places the title in the middle of the bar, clear of the buttons at both sides.
  const double top = headBarTop;
  // Uses the same margin on both sides, so that the title stays in the middle of the bar. At width
  // 720 it starts as 150; a button from 0 to 180 raises it to 180, which leaves 360 for the title.
  double side = std::round(LEAST_SIDE * width);
  for (int at = 0; at < numChildren(); ++at)
    if (const Element& button = *childAt(at); button.visible() && dynamic_cast<const Button*>(&button))
      side = std::max(side, std::min(button.x() + button.width(), width - button.x()));
  fitInto(width - 2 * side, *TITLE.size, {titleLabel});
  const double high = getElementPreferredHeight(*titleLabel);
  setElementSize(*titleLabel, std::max(0.0, width - 2 * side), high);
  setElementPosition(*titleLabel, side, std::round(top + (height - top - high) / 2));
  for (int at = 0; at < numChildren(); ++at)
    if (const auto child = childAt(at); child->horizontalCenter()) keepClear(*this, *child);
}

void BackAbleHeaderBar::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFAF24);
  graphics().beginFill(0xD6931E);
  graphics().drawRect(0, height - 1, width, 1);
}

void BackAbleHeaderBar::returnBtnClickHandler(EventObject&) {
  // Reads backable at each tap, so it may change while the bar is shown.
  if (backable) dispatchEvent(EventObject(BACK));
}

}  // namespace velmora

#include "ui/widgets/BackAbleHeaderBar.h"

#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr Style TITLE{.color = 0xFFFFFF, .size = 36, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};

}  // namespace

BackAbleHeaderBar::BackAbleHeaderBar(const QString& title)
    : returnBtn(std::make_shared<Button>(views::BackButtonStyle, "返回")),
      titleLabel(std::make_shared<Label>(TITLE, title)) {
  setPercentWidth(100);
  setHeight(headBarHeight);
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
  // In the middle of the bar, and clear of what stands at either side.
  const double side = std::max(returnBtn->width(), 150.0), top = headBarTop;
  const double high = getElementPreferredHeight(*titleLabel);
  setElementSize(*titleLabel, std::max(0.0, width - 2 * side), high);
  setElementPosition(*titleLabel, side, std::round(top + (height - top - high) / 2));
}

void BackAbleHeaderBar::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFFAF24);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(0xD6931E);
  graphics().drawRect(0, height - 1, width, 1);
  graphics().endFill();
}

void BackAbleHeaderBar::returnBtnClickHandler(EventObject&) {
  if (backable) dispatchEvent(EventObject(BACK));
}

}  // namespace velmora

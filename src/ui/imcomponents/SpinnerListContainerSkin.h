#pragma once

#include "runtime/SpinnerList.h"
#include "ui/styles/Style.h"

namespace velmora {

// The wheels that the user turns in a picker, such as one for the district and one for its zones. They have no frame.
class SpinnerListContainerSkin : public SpinnerListContainer {
 public:
  // Adds a wheel with the app's text style. All wheels have the same width.
  std::shared_ptr<SpinnerList> addSpinner(std::function<QString(const Item&)> textOf,
                                          const std::shared_ptr<ItemList>& items) {
    const auto wheel = std::make_shared<SpinnerList>();
    wheel->setTextStyle({.fontName = fonts::LIGHT, .color = 0xff40352d, .sizePx = 34});
    wheel->setTextOf(std::move(textOf));
    wheel->setItems(items);
    wheel->setPercentWidth(100);
    addElement(wheel);
    return wheel;
  }

 protected:
  void drawFrame(double, double) override {}
  QRectF bandArea(double width, double height, double band) const override {
    return SpinnerListContainer::bandArea(width, height, band).adjusted(-3, 0, 3, 0);
  }
};

}  // namespace velmora

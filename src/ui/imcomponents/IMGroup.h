#pragma once

#include "runtime/Container.h"
#include "ui/imcomponents/IIMComponent.h"

namespace velmora {

// The plain container of the older kit of widgets (ui/imcomponents). The newer kit (ui/component) has Group instead.
class IMGroup : public IIMComponent<Container> {
 public:
  void im_ScaleMinHeight(double height) { setMinSize(0, height); }
};

// A container of the older kit that places its children in a row or a column. It is transparent until it gets a
// background colour.
class IMBoxGroup : public IIMComponent<Container> {
 public:
  void im_Gap(int gap) { set(box().gap, gap); }
  void im_scalePaddingTop(int padding) { set(box().paddingTop, padding); }
  void im_scalePaddingBottom(int padding) { set(box().paddingBottom, padding); }
  void im_scalePaddingLeft(int padding) { set(box().paddingLeft, padding); }
  void im_scalePaddingRight(int padding) { set(box().paddingRight, padding); }

  QRgb backgroundColor() const { return backgroundColor_; }
  // The next layout pass draws the background in the size that the container has then. It is not redrawn if the size
  // changes later.
  void setBackgroundColor(QRgb color) {
    backgroundColor_ = color;
    backgroundChanged_ = true;
    invalidateDisplayList();
  }

 protected:
  explicit IMBoxGroup(BoxLayout::Direction direction)
      : IIMComponent<Container>(std::unique_ptr<Layout>(std::make_unique<BoxLayout>(direction))) {}

  BoxLayout& box() { return static_cast<BoxLayout&>(layout()); }
  void updateDisplayList(double width, double height) override {
    Container::updateDisplayList(width, height);
    if (!std::exchange(backgroundChanged_, false)) return;
    graphics().drawGround(width, height, backgroundColor_);
    graphics().endFill();
  }

 private:
  void set(double& field, int value) {
    field = value;
    invalidateLayout();
  }

  QRgb backgroundColor_ = 0xFFFFFF;
  bool backgroundChanged_ = false;
};

class IMVGroup : public IMBoxGroup {
 public:
  IMVGroup() : IMBoxGroup(BoxLayout::VERTICAL) {}
};

}  // namespace velmora

#pragma once

#include "ui/component/ToolkitWidget.h"

namespace velmora {

// A container with a plain background. Until a colour or an alpha is set it draws nothing and touches pass
// through; a colour of alpha 0 makes its whole area take touches.
class BackgroundContainer : public ToolkitWidget<Container> {
 public:
  template <class... Args>
  explicit BackgroundContainer(Args&&... args) : ToolkitWidget<Container>(std::forward<Args>(args)...) {}

  QRgb backgroundColor() const { return _backgroundColor; }
  void setBackgroundColor(QRgb color) {
    _backgroundColor = color;
    _isBackgroundColorChanged = true;
    invalidateDisplayList();
  }
  double backgroundAlpha() const { return _backgroundAlpha; }
  // Shows at the next layout pass, whatever causes it.
  void setBackgroundAlpha(double alpha) {
    _backgroundAlpha = alpha;
    _isBackgroundColorChanged = true;
  }

 protected:
  void drawBackground(double width, double height) override {
    const QSizeF size(width, height);
    if (!std::exchange(_isBackgroundColorChanged, false) && filled_.value_or(size) == size) return;
    filled_ = size;
    Graphics& graphics = this->graphics();
    graphics.drawGround(width, height, _backgroundColor, _backgroundAlpha);
    graphics.endFill();
  }

  QRgb _backgroundColor = 0xFFFFFF;
  double _backgroundAlpha = 1;
  bool _isBackgroundColorChanged = false;

 private:
  std::optional<QSizeF> filled_;
};

// Places its children freely, by position or by constraints.
class Group : public BackgroundContainer {};

// Stacks its children, with a gap and paddings.
class BoxGroup : public BackgroundContainer {
 public:
  // Gaps of up to 2 are hair lines: as many pixels at any density.
  void setGap(double gap) {
    const double whole = std::trunc(gap);
    box().gap = whole > 2 ? whole : fromPixels(whole);
    changed();
  }
  // At the sides, and above and below.
  void setPadding(double sides, double ends) {
    box().paddingLeft = box().paddingRight = sides;
    box().paddingTop = box().paddingBottom = ends;
    changed();
  }
  void setPaddingTop(double padding) { set(box().paddingTop, padding); }
  void setPaddingBottom(double padding) { set(box().paddingBottom, padding); }
  void setPaddingLeft(double padding) { set(box().paddingLeft, padding); }
  void setPaddingRight(double padding) { set(box().paddingRight, padding); }
  void setHorizontalAlign(BoxLayout::Align align) {
    box().horizontalAlign = align;
    changed();
  }
  void setVerticalAlign(BoxLayout::Align align) {
    box().verticalAlign = align;
    changed();
  }
  double gap() const { return box().gap; }
  double paddingTop() const { return box().paddingTop; }
  double paddingBottom() const { return box().paddingBottom; }
  double paddingLeft() const { return box().paddingLeft; }
  double paddingRight() const { return box().paddingRight; }

 protected:
  explicit BoxGroup(BoxLayout::Direction direction)
      : BackgroundContainer(std::unique_ptr<Layout>(std::make_unique<BoxLayout>(direction))) {}

 private:
  BoxLayout& box() const { return static_cast<BoxLayout&>(const_cast<BoxGroup*>(this)->layout()); }
  void set(double& padding, double value) {
    padding = value;
    changed();
  }
  void changed() { invalidateLayout(); }
};

class VGroup : public BoxGroup {
 public:
  VGroup() : BoxGroup(BoxLayout::VERTICAL) {}
};

class HGroup : public BoxGroup {
 public:
  HGroup() : BoxGroup(BoxLayout::HORIZONTAL) {}
};

}  // namespace velmora

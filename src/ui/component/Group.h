#pragma once

#include "ui/component/ToolkitWidget.h"

namespace velmora {

// A container with a background of one colour. Until a colour or an alpha is set, it has no background, and touches go
// through to what lies below, unless the container listens for them. With an alpha of 0, the background is invisible,
// but takes touches.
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
  // The new alpha becomes visible in the next layout pass. To cause one, call invalidateDisplayList().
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

// Places its children in a column (VGroup) or in a row (HGroup), with a gap between them and paddings around them.
class BoxGroup : public BackgroundContainer {
 public:
  // A gap of 1 or 2 is in device pixels, for a hair line between the children. A larger gap is in design units.
  void setGap(double gap) {
    const double whole = std::trunc(gap);
    box().gap = whole > 2 ? whole : fromPixels(whole);
    changed();
  }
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

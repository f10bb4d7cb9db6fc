#pragma once

#include "runtime/Element.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {

// What the widgets of the older kit add to an element of the runtime: setters that take a size or place designed for
// 320 DPI and scale it. The ordinary setters take pixels, unlike those of the Group family.
template <class Base>
class IIMComponent : public Base {
 public:
  template <class... Args>
  explicit IIMComponent(Args&&... args) : Base(std::forward<Args>(args)...) {}

  void im_ScaleWidth(double width) { this->setWidth(width * scale); }
  void im_ScaleHeight(double height) { this->setHeight(height * scale); }
  void im_ScaleX(double x) { this->setX(x * scale); }
  void im_ScaleY(double y) { this->setY(y * scale); }
  // A text that is a number counts as that number.
  void im_scaleLeft(const Constraint& left) { this->setLeft(scaled(left)); }
  void im_scaleRight(const Constraint& right) { this->setRight(scaled(right)); }
  void im_scaleTop(const Constraint& top) { this->setTop(scaled(top)); }
  void im_scaleBottom(const Constraint& bottom) { this->setBottom(scaled(bottom)); }

 protected:
  const double scale = IMApplicationInfo::getUIScale();
  const uint currentDPI = IMApplicationInfo::currentDPI();

 private:
  Constraint scaled(const Constraint& edge) const {
    return edge.value() ? Constraint(*edge.value() * scale) : Constraint();
  }
};

}  // namespace velmora

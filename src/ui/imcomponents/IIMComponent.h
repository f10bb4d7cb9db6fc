#pragma once

#include "runtime/Element.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {

// The base of most widgets in ui/imcomponents, the older of two kits (the newer one is ui/component). It extends an
// element class (`Base`) by the kit's own names for the setters of size and place.
template <class Base>
class IIMComponent : public Base {
 public:
  template <class... Args>
  explicit IIMComponent(Args&&... args) : Base(std::forward<Args>(args)...) {}

  void im_ScaleWidth(double width) { this->setWidth(width); }
  void im_ScaleHeight(double height) { this->setHeight(height); }
  void im_ScaleX(double x) { this->setX(x); }
  void im_ScaleY(double y) { this->setY(y); }
  void im_scaleLeft(const Constraint& left) { this->setLeft(left); }
  void im_scaleRight(const Constraint& right) { this->setRight(right); }
  void im_scaleTop(const Constraint& top) { this->setTop(top); }
  void im_scaleBottom(const Constraint& bottom) { this->setBottom(bottom); }

 protected:
  const uint currentDPI = IMApplicationInfo::currentDPI();
};

}  // namespace velmora

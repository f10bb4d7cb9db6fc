#pragma once

#include <QtCore/QtMath>

#include "runtime/Container.h"
#include "ui/component/ElementPlacing.h"
#include "ui/component/Registered.h"
#include "ui/core/ApplicationInfo.h"
#include "ui/styles/Style.h"

namespace velmora {

// Which values a scaled setter rounds up to whole pixels.
enum class Rounding { NONE, SIZES, SIZES_AND_EDGES };

// What every widget of the toolkit adds to an element of the runtime: sizes are given for a 320 DPI screen and scaled
// when they are set, listeners are recorded, and destroy() takes the widget down with all that it holds.
//
// Places (x, y, centres) and percent sizes are not scaled. Code that sizes a widget in pixels turns isAdaptive off
// first.
template <class Base, Rounding ROUNDING>
class Adaptive : public Registered<Base>, public IDestroyable, protected ElementPlacing {
 public:
  template <class... Args>
  explicit Adaptive(Args&&... args) : Registered<Base>(std::forward<Args>(args)...) {}

  bool isAdaptive = true;

  const std::optional<Style>& style() const { return style_; }
  // Widgets read their style in the commit pass.
  virtual void setStyle(const Style& style) {
    style_ = style;
    this->invalidateProperties();
  }

  void setWidth(double width) override { Base::setWidth(scaledSize(width)); }
  void setHeight(double height) override { Base::setHeight(scaledSize(height)); }
  void setLeft(Constraint left) override { Base::setLeft(scaledEdge(left)); }
  void setRight(Constraint right) override { Base::setRight(scaledEdge(right)); }
  void setTop(Constraint top) override { Base::setTop(scaledEdge(top)); }
  void setBottom(Constraint bottom) override { Base::setBottom(scaledEdge(bottom)); }

  // Takes off the listeners, destroys the children from the last to the first, and leaves the parent. Callbacks that
  // were bound to the widget do nothing from here on.
  void destroy() override {
    if (!listenerManager) return;
    const auto held = this->weak_from_this().lock();
    const auto manager = listenerManager;
    manager->destroy();
    this->dropCallbacks();
    callAllChildDestroy();
    removeChildrenTool(this->parent(), this);
    listenerManager = nullptr;
    style_.reset();
  }
  bool destroyed() const override { return !listenerManager; }

 protected:
  using Registered<Base>::listenerManager;
  const double uiScale = ApplicationInfo::uiScale();
  const bool isIOS = ApplicationInfo::isIOS();

  // The hooks of a layout pass, after the children were laid out: place by hand, then draw.
  virtual void layoutContents(double /*width*/, double /*height*/) {}
  virtual void drawBackground(double /*width*/, double /*height*/) {}
  void updateDisplayList(double width, double height) override {
    Base::updateDisplayList(width, height);
    layoutContents(width, height);
    drawBackground(width, height);
  }

  void callAllChildDestroy() {
    for (int i = this->numChildren() - 1; i >= 0; --i) {
      if (i >= this->numChildren()) continue;
      const auto child = this->childAt(i);
      if (auto* destroyable = dynamic_cast<IDestroyable*>(child.get())) destroyable->destroy();
    }
  }
  void removeChildrenTool(Element* container, Element* child) {
    if (container) container->removeChild(child);
  }

  // Up to a whole pixel; what a scale such as 441 / 320 leaves behind the point does not count.
  static double roundedUp(double value) { return std::ceil(value - 1e-9); }

 private:
  double scaledSize(double value) const {
    if (std::isnan(value)) return value;
    const double scaled = isAdaptive ? value * uiScale : value;
    return ROUNDING == Rounding::NONE ? scaled : roundedUp(scaled);
  }
  Constraint scaledEdge(const Constraint& edge) const {
    if (!isAdaptive || !edge.isNumber()) return edge;
    const double scaled = *edge.value() * uiScale;
    return ROUNDING == Rounding::SIZES_AND_EDGES ? roundedUp(scaled) : scaled;
  }

  std::optional<Style> style_;
};

}  // namespace velmora

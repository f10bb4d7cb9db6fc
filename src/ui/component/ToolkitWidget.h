#pragma once

#include "runtime/Container.h"
#include "ui/component/ElementPlacing.h"
#include "ui/component/ListenerTracking.h"
#include "ui/core/ApplicationInfo.h"
#include "ui/styles/Style.h"

namespace velmora {

// What every widget of the toolkit adds to an element of the runtime: it has a style, its listeners are recorded, and
// destroy() takes it down with all that it holds.
template <class Base>
class ToolkitWidget : public ListenerTracking<Base>, public IDestroyable, protected ElementPlacing {
 public:
  template <class... Args>
  explicit ToolkitWidget(Args&&... args) : ListenerTracking<Base>(std::forward<Args>(args)...) {}

  const std::optional<Style>& style() const { return style_; }
  // Widgets read their style in the commit pass.
  virtual void setStyle(const Style& style) {
    style_ = style;
    this->invalidateProperties();
  }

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
  using ListenerTracking<Base>::listenerManager;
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

 private:
  std::optional<Style> style_;
};

}  // namespace velmora

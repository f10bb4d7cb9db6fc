#pragma once

#include "runtime/Container.h"
#include "ui/component/ElementPlacing.h"
#include "ui/component/ListenerTracking.h"
#include "ui/core/ApplicationInfo.h"
#include "ui/styles/Style.h"

namespace velmora {

// Adds to an element class (`Base`) what all widgets have: a style, and destroy(), which also removes the widget's
// children and listeners.
template <class Base>
class ToolkitWidget : public ListenerTracking<Base>, public IDestroyable, protected ElementPlacing {
 public:
  template <class... Args>
  explicit ToolkitWidget(Args&&... args) : ListenerTracking<Base>(std::forward<Args>(args)...) {}

  const std::optional<Style>& style() const { return style_; }
  // The new style takes effect in the next commit pass, not at once.
  virtual void setStyle(const Style& style) {
    style_ = style;
    this->invalidateProperties();
  }

  // Removes the widget for good, with its children and listeners. Callbacks that were bound to the widget do nothing
  // from then on.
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

  // Override layoutContents() to place children that the layout of the base class cannot place, and drawBackground() to
  // draw. Each layout pass calls both, in this order.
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

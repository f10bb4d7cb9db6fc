#pragma once

#include "runtime/Element.h"
#include "runtime/ScrollMotion.h"

namespace velmora {

// Shows a part of something higher than itself, its viewport, and lets the finger move it.
class Scroller : public Element {
 public:
  static constexpr char SCROLL[] = "scroll";

  Scroller();

  // As wide as the scroller, and as high as it likes.
  void setViewport(const std::shared_ptr<Element>& viewport);
  const std::shared_ptr<Element>& viewport() const { return viewport_; }

  // Negative while it is pulled past its top.
  double verticalScrollPosition() const { return scroll_.position(); }
  // Stays within the ends.
  void setVerticalScrollPosition(double position);
  double maxScrollPosition() const { return scroll_.maximum(); }
  // Scrolls the least distance that shows all of it, or its top.
  void ensureVisible(const Element& below) { ensureVisible(below, {0, 0, below.width(), below.height()}); }
  // The same for a part of it.
  void ensureVisible(const Element& below, const QRectF& part);

 protected:
  void createChildren() override { scroll_.attach(this); }
  void measure() override;
  void updateDisplayList(double width, double height) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  std::shared_ptr<Element> viewport_;
  ScrollMotion scroll_;
};

}  // namespace velmora

#pragma once

#include "runtime/Element.h"
#include "runtime/ScrollMotion.h"

namespace velmora {

// Shows a part of its content, and lets the user scroll it. Here, the viewport is the whole content, and not its
// visible part. It is an element that can be higher than the scroller.
class Scroller : public Element {
 public:
  static constexpr char SCROLL[] = "scroll";

  Scroller();

  // The viewport gets the scroller's width, and its own preferred height if that is greater than the scroller's.
  void setViewport(const std::shared_ptr<Element>& viewport);
  const std::shared_ptr<Element>& viewport() const { return viewport_; }

  // Negative while the user pulls the viewport past its top.
  double verticalScrollPosition() const { return scroll_.position(); }
  // A position beyond the ends becomes the nearest end. Call validateNow() first if the content has changed: the ends
  // are those of the last layout.
  void setVerticalScrollPosition(double position);
  double maxScrollPosition() const { return scroll_.maximum(); }
  // Scrolls as little as possible to show the whole element, or its top if it is too high.
  void ensureVisible(const Element& below) { ensureVisible(below, {0, 0, below.width(), below.height()}); }
  // Scrolls as little as possible to show this part of the element, or the top of the part if it is too high.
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

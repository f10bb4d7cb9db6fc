/*
 * Shows one child, the viewport, through a clip and moves it up as the scroll position grows.
 * Layout sizes the viewport and derives the greatest position from it, which bounds the positions
 * set later.
 */
#include "runtime/Scroller.h"

namespace velmora {

Scroller::Scroller() {
  setClipped(true);
  scroll_.onMove = [this] {
    if (viewport_) viewport_->move(0, -roundToPixels(scroll_.position()));
    dispatchEvent(EventObject(SCROLL));
  };
}

void Scroller::setViewport(const std::shared_ptr<Element>& viewport) {
  if (viewport == viewport_) return;
  if (viewport_) removeChild(viewport_.get());
  viewport_ = viewport;
  if (viewport_) addChild(viewport_);
  scroll_.setPosition(0);
}

void Scroller::setVerticalScrollPosition(double position) {
  scroll_.setPosition(std::clamp(position, 0.0, scroll_.maximum()));
}

void Scroller::ensureVisible(const Element& below, const QRectF& part) {
  if (!viewport_ || !viewport_->contains(&below)) return;
  const double top = viewport_->fromStage(below.toStage(part.topLeft())).y(), bottom = top + part.height();
  // The order matters for a part higher than the scroller: at position 0 and height 100, a part
  // from 50 to 250 first scrolls to 150, then back to its top at 50.
  if (bottom > scroll_.position() + height()) setVerticalScrollPosition(bottom - height());
  if (top < scroll_.position()) setVerticalScrollPosition(top);
}

void Scroller::measure() {
  if (viewport_) setMeasuredSize(viewport_->preferredWidth(), viewport_->preferredHeight());
}

void Scroller::updateDisplayList(double width, double height) {
  if (!viewport_) return;
  viewport_->setLayoutSize(width, std::max(height, viewport_->preferredHeight()));
  scroll_.setMaximum(viewport_->height() - height);
}

}  // namespace velmora

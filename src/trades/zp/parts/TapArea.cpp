/*
 * Passes taps on an area to a callback, and builds on that a caption with a mark.
 */
#include "zp/parts/TapArea.h"

#include "zp/ZPStyles.h"

namespace velmora {

TapArea::TapArea(std::function<void()> tapped) {
  // A tap on the content then counts as a tap on the area itself.
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, [tapped = std::move(tapped)](EventObject& tap) {
    tap.stopPropagation();
    tapped();
  });
}

TickArea::TickArea(const Pictures& pictures, std::function<void()> tapped)
    : TapArea(std::move(tapped)), pictures_(pictures) {
  mark_->setMiddleLeft(MARK_LEFT);
  caption->setStyle(styles::ZPBlackLabel_34);
  caption->setLeft(CAPTION_LEFT);
  caption->setRight(0);
  caption->setVerticalCenter(0);
  // Gives the mark its first picture.
  setTicked(false);
}

void TickArea::setTicked(bool ticked) {
  ticked_ = ticked;
  mark_->setSource(ticked ? pictures_.ticked : pictures_.unticked);
}

}  // namespace velmora

/*
 * Shows one quick reply as a bullet and a single line of text, and sends the row's taps from the
 * list itself, so that one listener there serves the rows.
 */
#include "chat/view/input/ReplyListItemRenderer.h"

#include "events/ViewEvents.h"

namespace velmora {
namespace {

constexpr Style REPLY{.color = 0x000000, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double REPLY_MARGIN = 24, BULLET = 7;

}  // namespace

ReplyListItemRenderer::ReplyListItemRenderer(ListBase& list) : label_(add<Label>(REPLY)) {
  mouseChildren = false;
  addEventListener(TouchEvent::CLICK, [this, &list](EventObject&) {
    // Reads data_ at the time of the tap, so a row that was given another item sends the current
    // one.
    list.dispatchEvent(ReplyListEvent(ReplyListEvent::ONLISTCLICK, false, false, data_));
  });
}

void ReplyListItemRenderer::setData(const std::shared_ptr<Item>& data) {
  if (data == data_) return;
  // An item that is not a QuickReply becomes null here and leaves the label empty.
  data_ = std::dynamic_pointer_cast<QuickReply>(data);
  label_->setText(data_ ? data_->content : QString());
}

void ReplyListItemRenderer::layoutContents(double width, double height) {
  const double high = getElementPreferredHeight(*label_);
  setElementSize(*label_, std::max(0.0, width - REPLY_MARGIN), high);
  setElementPosition(*label_, REPLY_MARGIN, std::round((height - high) / 2));
}

void ReplyListItemRenderer::drawBackground(double, double height) {
  drawGround(PLAIN, 0);
  graphics().beginFill(0xFFAF24);
  graphics().drawCircle(BULLET, height / 2, BULLET);
}

}  // namespace velmora

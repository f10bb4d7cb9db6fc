#include "chat/view/input/ReplyListItemRenderer.h"

#include "events/ViewEvents.h"

namespace velmora {
namespace {

constexpr Style REPLY{.color = 0x000000, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double REPLY_MARGIN = 24, BULLET = 7;

}  // namespace

ReplyListItemRenderer::ReplyListItemRenderer(ListBase& list) : list_(list), label_(std::make_shared<Label>(REPLY)) {
  mouseChildren = false;
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT, TouchEvent::CLICK})
    addEventListener(type, listener(this, &ReplyListItemRenderer::onTouch));
}

void ReplyListItemRenderer::createChildren() {
  Component::createChildren();
  addChild(label_);
}

void ReplyListItemRenderer::setData(const std::shared_ptr<Item>& data) {
  if (data == data_) return;
  data_ = std::dynamic_pointer_cast<QuickReply>(data);
  label_->setText(data_ ? data_->content : QString());
}

void ReplyListItemRenderer::layoutContents(double width, double height) {
  const double high = getElementPreferredHeight(*label_);
  setElementSize(*label_, std::max(0.0, width - REPLY_MARGIN), high);
  setElementPosition(*label_, REPLY_MARGIN, std::round((height - high) / 2));
}

void ReplyListItemRenderer::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xF0EBE6, down_ ? 1 : 0);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(0xFFAF24);
  graphics().drawCircle(BULLET, height / 2, BULLET);
  graphics().beginFill(0xE5E0DB);
  graphics().drawRect(0, height - 1, width, 1);
  graphics().endFill();
}

void ReplyListItemRenderer::onTouch(TouchEvent& event) {
  const bool down = event.type() == QLatin1StringView(TouchEvent::DOWN);
  if (std::exchange(down_, down) != down) invalidateDisplayList();
  if (event.type() == QLatin1StringView(TouchEvent::CLICK))
    list_.dispatchEvent(ReplyListEvent(ReplyListEvent::ONLISTCLICK, false, false, data_));
}

}  // namespace velmora

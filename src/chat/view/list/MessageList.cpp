#include "chat/view/list/MessageList.h"

#include "chat/view/list/MessageListItemRenderer.h"

namespace velmora {

MessageList::MessageList() {
  setRendererFactory([this] { return std::make_shared<MessageListItemRenderer>(*this); });
}

void MessageList::setMessages(const std::shared_ptr<ListOf<MsgItem>>& messages) {
  setItems(messages);
  changes_ = messages->onChange([this](const ListChange& change) { onChange(change); });
}

void MessageList::onChange(const ListChange& change) {
  // Do not scroll to the end if a row has only changed, for example because the partner has read the message.
  if (change.kind != ListChange::UPDATED) toEnd_ = true;
}

void MessageList::updateDisplayList(double width, double height) {
  const bool resized = std::exchange(size_, QSizeF(width, height)) != QSizeF(width, height);
  const QSizeF window = stage() ? QSizeF(stage()->width(), stage()->height()) : window_;
  const bool keepsPlace = std::exchange(window_, window) != window && !atEnd();
  if (std::exchange(toEnd_, false) || (resized && !keepsPlace)) scrollToEnd();
  List::updateDisplayList(width, height);
}

}  // namespace velmora

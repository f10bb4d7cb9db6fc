#pragma once

#include "chat/message/MsgItem.h"
#include "ui/component/List.h"

namespace velmora {

// The messages of one conversation, oldest first. The list scrolls to its end when a message is added or removed, and
// when its size changes, for example because the input panel opens. But if the merchant reads further up, a resized
// window does not move the list.
//
// A tap on a voice message sends a MsgVoiceClickEvent. A tap on a link, on a visit's button or on a picture that is not
// loaded sends a MsgLinkClickEvent.
class MessageList : public List {
 public:
  MessageList();

  void setMessages(const std::shared_ptr<ListOf<MsgItem>>& messages);
  // Call it when a field of the message has changed.
  void updateRenderer(const MsgItem& message) { items()->itemUpdated(&message); }

 protected:
  void updateDisplayList(double width, double height) override;

 private:
  void onChange(const ListChange& change);

  Subscription changes_;
  bool toEnd_ = false;
  QSizeF size_, window_;
};

}  // namespace velmora

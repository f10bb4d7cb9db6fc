#pragma once

#include "chat/message/MsgItem.h"
#include "ui/component/List.h"

namespace velmora {

// The conversation, oldest first; the list of those who wrote is chat/hub. It keeps its end in view: it goes there with
// every message that comes in and whenever its size changes, unless that comes from the window while he reads further
// up.
//
// It tells the taps on links (MsgLinkClickEvent) and voices (MsgVoiceClickEvent) in its messages.
class MessageList : public List {
 public:
  MessageList();

  void setMessages(const std::shared_ptr<ListOf<MsgItem>>& messages);
  // A field of the message has changed.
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

#pragma once

#include "chat/message/MsgItem.h"
#include "model/Friend.h"
#include "ui/component/List.h"

namespace velmora {

// The conversation, oldest first. Where it stands at its end it stays there, whatever comes in and however its size
// changes; while the user reads above, nothing moves under his eyes.
//
// It tells the taps on links (MsgLinkClickEvent) and voices (MsgVoiceClickEvent) in its messages.
class MessageList : public List {
 public:
  MessageList();

  void setMessages(const std::shared_ptr<ListOf<MsgItem>>& messages);
  // Who writes on the left.
  void setPartner(const std::shared_ptr<Friend>& partner) { partner_ = partner; }
  const std::shared_ptr<Friend>& partner() const { return partner_; }
  // A field of the message has changed.
  void updateRenderer(const MsgItem& message) { items()->itemUpdated(&message); }

 protected:
  void updateDisplayList(double width, double height) override;

 private:
  void onChange(const ListChange& change);

  std::shared_ptr<Friend> partner_;
  Subscription changes_;
  bool toEnd_ = false;
  QSizeF size_;
};

}  // namespace velmora

#pragma once

#include "chat/view/box/MessageBoxBase.h"
#include "chat/view/list/IMChatBubble.h"
#include "runtime/BusyIndicator.h"
#include "runtime/Clock.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/component/Label.h"

namespace velmora {

class MessageList;

// A row of the conversation: the time where a new minute begins, the bubble, and in it the box that shows the message.
class MessageListItemRenderer : public Pressable<Component>, public ItemRenderer {
 public:
  explicit MessageListItemRenderer(const MessageList& list);

  void setData(const std::shared_ptr<Item>& data) override;
  void setItemIndex(int index) override;

  const std::shared_ptr<MessageBoxBase>& box() const { return box_; }
  const std::shared_ptr<Label> timeLabel;
  const std::shared_ptr<IMChatBubble> bubble;
  const std::shared_ptr<BusyIndicator> busy;  // shown beside a message that takes long to send

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;

 private:
  bool isTip() const;
  bool beginsMinute() const;
  void showBox();
  void showWaiting();

  const MessageList& list_;
  std::shared_ptr<MsgItem> data_;
  int itemIndex_ = -1;
  Timer wait_;
  QString shownType_;
  std::shared_ptr<MessageBoxBase> box_;
  double madeFor_ = -1;  // the row's width for which the box got its ownerW
};

}  // namespace velmora

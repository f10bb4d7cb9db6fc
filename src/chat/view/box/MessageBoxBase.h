#pragma once

#include "chat/message/MsgItem.h"
#include "ui/component/Component.h"

namespace velmora {

// Base of the boxes that show the content of a message. The message's row draws the bubble behind the box.
// MessageBoxFactory makes the right box for each type of message. Set `ownerW` before you call setData().
class MessageBoxBase : public Component {
 public:
  double padding = 20;  // design units, around the content
  double ownerW = 0;    // the greatest width that a box may have

  const std::shared_ptr<MsgItem>& data() const { return data_; }
  void setData(const std::shared_ptr<MsgItem>& data) {
    data_ = data;
    invalidateProperties();
  }

 protected:
  // Dispatches the event on the message list, where the chat window listens.
  void tell(EventObject&& event);

 private:
  std::shared_ptr<MsgItem> data_;
};

struct MessageBoxFactory {
  // Returns the message's type, or BELL_TYPE_COMMON (shown without a card) for an unknown type or an unreadable card.
  static QString shownType(const MsgItem& message);
  // createMessageBox() makes the box for messages of this type (a BELL_TYPE); null if the type is unknown. widthShare()
  // returns how much of the list's width the box may take, such as 0.8.
  static std::shared_ptr<MessageBoxBase> createMessageBox(const QString& bellType);
  static double widthShare(const QString& bellType);
};

}  // namespace velmora

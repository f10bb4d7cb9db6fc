#pragma once

#include "chat/message/MsgItem.h"
#include "ui/component/Component.h"

namespace velmora {

// What shows a message inside its row, one class for each kind of message. The row gives it ownerW, then the message,
// and draws the bubble behind it, of the size that the box measures.
class MessageBoxBase : public Component {
 public:
  double padding = 20;  // design units, around the content
  double ownerW = 0;    // no box is wider

  const std::shared_ptr<MsgItem>& data() const { return data_; }
  void setData(const std::shared_ptr<MsgItem>& data) {
    data_ = data;
    invalidateProperties();
  }

 protected:
  // On the message list, where the chat window listens.
  void tell(EventObject&& event);

 private:
  std::shared_ptr<MsgItem> data_;
};

struct MessageBoxFactory {
  // The message's type. One of an unknown type, or whose card cannot be read, is still a message: its text shows.
  static QString shownType(const MsgItem& message);
  // The box for messages of that type, a BELL_TYPE, and which part of the list's width it may take; null for a type
  // that has no box.
  static std::shared_ptr<MessageBoxBase> createMessageBox(const QString& bellType);
  static double widthShare(const QString& bellType);
};

}  // namespace velmora

#pragma once

#include "chat/message/MsgItem.h"

namespace velmora {

// The few words that stand for a message in the message list and in a notification. However long the message is, it is
// cut before anything else is done to it.
struct MessagePreview {
  // Plain text; null for a message of which nothing can be said.
  static QString words(const MsgItem& item);
  // What is kept with the contact: the words as KeptMessage tells, or the whole body of an order.
  static QString kept(const MsgItem& item, const QString& body);
};

}  // namespace velmora

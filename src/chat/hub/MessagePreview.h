#pragma once

#include "chat/message/MsgItem.h"

namespace velmora {

// The few words that stand for a message in the message list and in a notification. However long the message is, it is
// cut before anything else is done to it.
struct MessagePreview {
  static constexpr int LONGEST = 200;  // characters of the message: more than any row has room for

  // Plain text; null for a message of which nothing can be said.
  static QString words(const MsgItem& item);
  // What is kept with the contact: the words with "<" as "&lt;", or the whole body of an order.
  static QString kept(const MsgItem& item, const QString& body);
  // What was kept, as one plain line. An order is told by its state and its words.
  static QString line(const QString& kept);
};

}  // namespace velmora

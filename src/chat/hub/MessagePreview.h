#pragma once

#include "chat/message/MsgItem.h"

namespace velmora {

// Makes the short text that represents a message in the message list and in notifications.
struct MessagePreview {
  // Returns plain text; null if the message has no text, voice or picture.
  static QString words(const MsgItem& item);
  // Returns the message in the form that is stored with the contact, as KeptMessage describes. Null if the message has
  // no text, voice or picture.
  static QString kept(const MsgItem& item, const QString& body);
};

}  // namespace velmora

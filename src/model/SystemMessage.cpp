/*
 * Composes the one-line text of a system message: for friend messages the showname and a phrase,
 * for others a label and the title.
 */
#include "model/SystemMessage.h"

namespace velmora {

QString SystemMessageType::getFriendAddVal(const QString& code) {
  if (code == "0") return ADD_FRIEND_REQUEST;
  if (code == "1") return ADD_FRIEND_SUCCESS;
  // Keeps an unknown code visible: "7" gives "未知消息:7".
  return "未知消息:" + code;
}

QString SystemMessageType::getFriendAddAckVal(int val) {
  switch (val) {
    case 0:
      return FRIEND_ADD_ACKNOAGREE;
    case 1:
      return FRIEND_ADD_ACKAGREE;
    case 2:
      return FRIEND_ADD_ACKAGREEADD;
    default:
      return "未知消息:" + QString::number(val);
  }
}

QString SystemMessage::summary() const {
  using namespace SystemMessageType;
  switch (type) {
    case FRIEND_ADD:
      return showname + getFriendAddVal(addState) + ".";
    case FRIEND_ADD_ACK:
      return showname + getFriendAddAckVal(ackVal) + ".";
    case SYS_BROADCAST:
      // The colon is a QString because two char arrays cannot be added.
      return SYS_BROADCAST_STR + QString(":") + title;
    case SYS_PUSH:
      return SYS_PUSH_STR + QString(":") + title;
    // A type outside the enum still gets a text, under the general label.
    default:
      return SYS_MESSAGE_STR + QString(":") + title;
  }
}

}  // namespace velmora

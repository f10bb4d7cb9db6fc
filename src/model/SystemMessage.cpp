#include "model/SystemMessage.h"

namespace velmora {

QString SystemMessageType::getFriendAddVal(const QString& code) {
  if (code == "0") return ADD_FRIEND_REQUEST;
  if (code == "1") return ADD_FRIEND_SUCCESS;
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

}  // namespace velmora

#include "imsocket/friend/FriendItems.h"

#include "imsocket/line/Debug.h"

namespace velmora {

void FriendSetBlackReq::fields(Wire& wire) {
  struct Blocked {
    QString uid;
    int value;

    void fields(Wire& wire) { wire("uid", uid)("block_value", value); }
  };
  QList<Blocked> blocked;
  for (const QString& uid : uids) blocked.append({uid, type});
  wire("black_infos", blocked);
}

void FriendAddAckReq::fields(Wire& wire) {
  if (ackVal == FriendAddAckVal::VAL_BLACKADD) {
    trace("目前不能直接添加黑名单，请直接调用setBlack接口");
    return wire.drop();
  }
  wire("to_uid", uid)("ack_val", ackVal)("tid", tid)("reject_reason", rejectReason);
}

void FriendFindReq::fields(Wire& wire) {
  wire("findtype", findType);
  if (findType == FriendFindTypes::FRIEND_FIND_BY_USERNAME)
    wire("username", account);
  else if (findType == FriendFindTypes::FRIEND_FIND_BY_NICKNAME && !keytext.isEmpty())
    wire("keytext", keytext)("pagenum", pagenum)("pageoffset", pageoffset)("sortmode", sortmode);
  else
    wire.drop();
}

}  // namespace velmora

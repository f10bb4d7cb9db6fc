#pragma once

#include <QtCore/QList>
#include <QtCore/QStringList>

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests, answers and notifications of the "friend" service. Uids are decimal texts.

// The answers to a friend request.
namespace FriendAddAckVal {
enum : int {
  VAL_DONTAGREE = 0,
  VAL_AGREED = 1,
  VAL_AGREEADD = 2,  // accept, and add the sender in return
  VAL_BLACKADD = 3,  // cannot be sent; use IFriend::setBlack() instead
};
}

namespace FriendFindTypes {
enum : int { FRIEND_FIND_BY_USERNAME = 1, FRIEND_FIND_BY_NICKNAME = 2 };
}

namespace FriendVerificationType {
enum : int { VALIDAT = 1, INVALID = 2 };
}

namespace EConstPBFriendAddRespCodes {
enum : int {
  PB_FRIEND_ADD_RESP_ALREADY_FRIEND = 403011,
  PB_FRIEND_ADD_RESP_TOO_MANY_FRIEND = 403012,
  PB_FRIEND_ADD_RESP_BLOCK_PEER = 403013,  // the other user is on this user's black list
  PB_FRIEND_ADD_RESP_PEER_DENY = 403014,
  PB_FRIEND_ADD_NOT_ADD_SELF = 403015,
  PB_FRIEND_ADD_NOT_ADD_ANONYM = 403016,
};
}

namespace EConstPBFriendFindRespCodes {
enum : int { PB_FRINED_FIND_RESP_USER_NOT_EXIST = 403071, PB_FRIEND_FIND_RESP_FINDTYPE_ERROR = 403072 };
}

struct FriendGetBlackReq : ServerReqBase {};

struct FriendGetblackResp {
  static constexpr bool LACKS_BODY_WHEN_EMPTY = true;
  QStringList blacks;

  void fields(Wire& wire) { wire("uids", blacks); }
};

struct FriendSetBlackReq : ServerReqBase {
  int type = -1;  // 0 removes the uids from the black list, another value adds them; the caller must set it
  QStringList uids;

  void fields(Wire& wire);
};

struct FriendAddReq : ServerReqBase {
  QString uid;
  int tid = 0;   // the team for the new friend
  QString note;  // shown to the other user

  void fields(Wire& wire) { wire("add_uid", uid)("tid", tid)("note", note); }
};

struct FriendAddResp : ServerRespBase {
  int addState = -1;  // 1: the two users are friends now; 0: the other user has been asked; -1: unknown

  void fields(Wire& wire) {
    if (wire.has("add_state")) wire("add_state", addState);
  }
};

struct FriendAddAckReq : ServerReqBase {
  QString uid;      // the user who sent the friend request
  int ackVal = -1;  // FriendAddAckVal
  int tid = -1;
  QString rejectReason;

  void fields(Wire& wire);
};

struct FriendDeleteReq : ServerReqBase {
  QString uid;

  void fields(Wire& wire) { wire("del_uid", uid); }
};

struct FriendDeleteResp : ServerRespBase {};

struct FriendFindReq : ServerReqBase {
  QString account;
  int findType = FriendFindTypes::FRIEND_FIND_BY_USERNAME;
  QStringList keytext;  // words to look for in nicknames
  int pagenum = 10;
  int pageoffset = 0;
  int sortmode = 0;

  void fields(Wire& wire);
};

struct FriendFindResp : ServerRespBase {
  QString uid;  // found by account; "0" if there is no such user
  QStringList uids;
  quint32 alluidcount = 0;  // number of all users found, on all pages

  void fields(Wire& wire) { wire("uid", uid)("uids", uids)("alluidcount", alluidcount); }
};

struct FriendGetTeamReq : ServerReqBase {};

struct TeamInfo {
  quint32 tid = 0;
  QString name;
  quint32 totalNum = 0;
  quint32 onlineNum = 0;

  void fields(Wire& wire) { wire("tid", tid)("name", name)("total_num", totalNum)("online_num", onlineNum); }
};

struct FriendGetTeamResp {
  static constexpr bool LACKS_BODY_WHEN_EMPTY = true;
  QList<TeamInfo> teams;

  void fields(Wire& wire) { wire("team_infos", teams); }
};

struct FriendCreateTeamReq : ServerReqBase {
  QString name;

  void fields(Wire& wire) { wire("team_name", name); }
};

struct FriendCreateTeamResp {
  int tid = 0;

  void fields(Wire& wire) { wire("tid", tid); }
};

struct FriendDelTeamReq : ServerReqBase {
  int tid = 0;

  void fields(Wire& wire) { wire("tid", tid); }
};

struct FriendMofifyTeamReq : ServerReqBase {
  int tid = -1;
  QString name;
  QStringList addUids;
  QStringList delUids;

  void fields(Wire& wire) { wire("tid", tid)("team_name", name)("add_uids", addUids)("del_uids", delUids); }
};

struct FriendSetInfoReq : ServerReqBase {
  QString uid;
  QString monicker;  // the name that the user has given to this friend

  void fields(Wire& wire) { wire("uid", uid)("monicker", monicker); }
};

struct FriendGetListReq : ServerReqBase {
  int tid = 0;
  int pageSize = 10;
  int page = 0;

  void fields(Wire& wire) { wire("tid", tid)("page_size", pageSize)("page", page); }
};

struct FriendListDataItem {
  static constexpr int VALIDAT = FriendVerificationType::VALIDAT;
  static constexpr int INVALID = FriendVerificationType::INVALID;

  QString uid;
  QString monicker;
  int tid = -1;
  int validated = -1;

  void fields(Wire& wire) { wire("uid", uid)("monicker", monicker)("tid", tid)("validated", validated); }
};

struct FriendGetListResp {
  static constexpr bool LACKS_BODY_WHEN_EMPTY = true;
  QList<FriendListDataItem> list;

  void fields(Wire& wire) {
    wire("friend_infos", list);
    list.removeIf([](const FriendListDataItem& row) { return row.uid.isNull(); });
  }
};

struct FriendQueryOnLineReq : ServerReqBase {
  int count = 0;
  QString startUid = "0";

  void fields(Wire& wire) { wire("count", count)("start_uid", startUid); }
};

struct FriendQueryOnlineResp {
  QStringList onlines;

  void fields(Wire& wire) {
    quint32 count = 0;
    wire("user_count", count)("uids", onlines);
    if (count == 0) wire.drop();
  }
};

// Another user has sent a friend request (addState 0), or has added this user and needs no answer (addState 1).
struct FriendAddNotify {
  int addState = -1;
  QString fromUid;
  QString note;

  void fields(Wire& wire) {
    wire("add_state", addState)("from_uid", fromUid)("note", note);
    if (fromUid.isNull()) wire.drop();
  }
};

struct FriendAddAckNotify {
  QString uid;         // the user who answered the friend request
  quint32 ackVal = 0;  // FriendAddAckVal
  QString rejectReason;

  void fields(Wire& wire) {
    wire("from_uid", uid)("ack_val", ackVal)("reject_reason", rejectReason);
    if (uid.isNull()) wire.drop();
  }
};

}  // namespace velmora

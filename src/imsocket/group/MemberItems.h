#pragma once

#include "imsocket/group/GroupItems.h"

namespace velmora {

// Messages of the "group" service about members. A GroupAddMemberNotify or GroupJoinNotify asks the user for a
// decision. Send the decision as a GroupAddMemberAckReq or GroupJoinAckReq, with the `session` of the notification.

struct GroupGetMembersReq : OfGroup {};

struct MemberInfo {
  QString uid;
  int type = 0;
  QString nickName;

  void fields(Wire& wire) {
    wire("member_uid", uid);
    wire("member_type", type);
    wire("member_nick_name", nickName);
  }
};

struct GroupGetMembersResp {
  QString gId;
  QList<MemberInfo> members;

  void fields(Wire& wire) { wire("gid", gId)("group_member_infos", members); }
};

struct GroupAdminReq : ServerReqBase {
  QString gid;
  QString uid;

  void fields(Wire& wire) { wire("gid", gid)("add_admin_uid", uid); }
};

struct GroupAddAdminResp : ServerRespBase {};

struct GroupDeleteAdminReq : ServerReqBase {
  QString gid;
  QString uid;

  void fields(Wire& wire) { wire("gid", gid)("delete_admin_uid", uid); }
};

struct GroupDeleteAdminResp : ServerRespBase {
  void fields(Wire& wire) {
    // Some servers number the two fields from 1, others from 2. 0x0A is the tag of field 1.
    const bool fromFirst = wire.body().startsWith('\x0A');
    wire.hex(fromFirst ? "first" : "second", vCodeSession)(fromFirst ? "second" : "third", vCodeImage);
  }
};

struct GroupGetCardReq : ServerReqBase {
  QString gid;
  QString uid;

  void fields(Wire& wire) { wire("gid", gid)("uid", uid); }
};

struct MemberCard {
  QString gid;
  QString uid;
  QString nickName;
  QString card;

  void fields(Wire& wire) { wire("gid", gid)("uid", uid)("gnick_name", nickName)("gcard", card); }
};

struct GroupGetCardResp : MemberCard {};

struct GroupSetCardReq : ServerReqBase, MemberCard {};

struct GroupSetCardResp : ServerRespBase {};

// Tells the server whether the user agrees to be added to a group (GroupAddMemberNotify), or accepts somebody who wants
// to join the user's group (GroupJoinNotify).
struct GroupVerdict : ServerReqBase {
  QString gid;
  QString toUid;
  int ackVal = 0;
  QString rejectReason;
  QString session;

  void fields(Wire& wire) {
    wire("gid", gid);
    wire("to_uid", toUid);
    wire("ack_val", ackVal);
    wire("reject_reason", rejectReason);
    wire.hex("session", session);
  }
};

struct GroupAddMemberReq : ServerReqBase {
  QString gid;
  QList<QString> addUid;

  void fields(Wire& wire) { wire("gid", gid)("add_uid", addUid); }
};

struct GroupAddMemberResp : ServerRespBase {};

struct GroupAddMemberNotify {
  QString gId;
  QString fromUid;
  QString session;

  void fields(Wire& wire) { wire("gid", gId)("from_uid", fromUid).hex("session", session); }
};

struct GroupAddMemberAckReq : GroupVerdict {};

struct GroupAddMemberAckResp {};

struct GroupAddMemberAckNotify {
  QString gId;
  QString fromUid;
  QString toUid;
  int ackVal = 0;
  QString rejectReason;

  void fields(Wire& wire) {
    wire("gid", gId);
    wire("from_uid", fromUid);
    wire("to_uid", toUid);
    wire("ack_val", ackVal);
    wire("reject_reason", rejectReason);
  }
};

struct GroupDeleteMemberReq : ServerReqBase {
  QString gid;
  QString delUid;

  void fields(Wire& wire) { wire("gid", gid)("del_uid", delUid); }
};

struct GroupDeleteMemberResp : ServerRespBase {};

struct GroupJoinReq : ServerReqBase {
  QString gid;
  QString note;

  void fields(Wire& wire) { wire("gid", gid)("note", note); }
};

struct GroupJoinResp : ServerRespBase {};

struct GroupJoinNotify {
  QString gid;
  QString joinUid;
  QString note;
  QString session;

  void fields(Wire& wire) {
    wire("gid", gid);
    wire("join_uid", joinUid);
    wire("note", note);
    wire.hex("session", session);
  }
};

struct GroupJoinAckReq : GroupVerdict {};

struct GroupJoinAckResp {};

struct GroupJoinAckNotify {
  QString gid;
  QString joinUid;
  int ackVal = 0;
  QString rejectReason;

  void fields(Wire& wire) {
    wire("gid", gid);
    wire("join_uid", joinUid);
    wire("ack_val", ackVal);
    wire("reject_reason", rejectReason);
  }
};

struct GroupExitReq : OfGroup {};

struct GroupExitResp : ServerRespBase {};

// Requests a link that invites people to the group. Like GroupInviteReq, it is sent without a verification code:
// fields() clears the code, which Wire would send otherwise.
struct GroupGenInviteUrlReq : ServerReqBase {
  QString gid;

  void fields(Wire& wire) {
    wire("gid", gid);
    vCodeSession = vCodeInput = QString();
  }
};

struct GroupGenInviteUrlResp : ServerRespBase {
  QString content;  // the invitation link

  void fields(Wire& wire) { wire("content", content); }
};

struct GroupInviteReq : ServerReqBase {
  QString session;

  void fields(Wire& wire) {
    wire.hex("session", session);
    vCodeSession = vCodeInput = QString();
  }
};

struct GroupInviteResp : ServerRespBase {
  int code = 0;
  QString gName;

  void fields(Wire& wire) { wire("code", code)("gname", gName); }
};

struct GroupInviteNotify {
  QString gid;
  QString joinUid;

  void fields(Wire& wire) { wire("gid", gid)("join_uid", joinUid); }
};

struct GroupCheckUrlAndGetInfoReq : ServerReqBase {};

struct GroupCheckUrlAndGetInfoResp : ServerRespBase {
  int code = 0;
  QString gid;
  QString gName;
  QString gIntrod;
  QString gClass;
  QString gUid;  // the user who created the group
  QString inviteUserName;
  QString inviteNickName;

  void fields(Wire& wire) {
    wire("code", code);
    wire("gid", gid);
    wire("gname", gName);
    wire("gintrod", gIntrod);
    wire("gclass", gClass);
    wire("guid", gUid);
    wire("invite_username", inviteUserName);
    wire("invite_nickname", inviteNickName);
  }
};

}  // namespace velmora

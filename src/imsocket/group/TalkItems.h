#pragma once

#include "imsocket/group/GroupItems.h"

namespace velmora {

// The messages and files of the "group" service. The requests whose names begin with "Multi" belong to the "multi"
// service, for chats of several people without a group.

struct GroupMsgData {
  QString fromUid;
  QString gid;
  QString time;
  QString msgId;  // assigned by the server
  QString msgData;

  void fields(Wire& wire) {
    wire("from_uid", fromUid);
    wire("gid", gid);
    wire("time", time);
    wire("msg_data", msgData);
    if (wire.reading()) wire("msgid", msgId);
  }
};

struct GroupMsgSendReq : ServerReqBase {
  std::optional<GroupMsgData> msg;  // if it is missing, nothing is sent

  void fields(Wire& wire) { msg ? msg->fields(wire) : wire.drop(); }
};

struct GroupMsgSendResp : ServerRespBase {
  QString msgId;

  void fields(Wire& wire) { wire("msgid", msgId); }
};

struct GroupMsgNotify {
  GroupMsgData msg;

  void fields(Wire& wire) { msg.fields(wire); }
};

struct GroupMsgAckReq : ServerReqBase {
  QString gid;
  QString ackMsgId;

  void fields(Wire& wire) { wire("gid", gid)("ack_msgid", ackMsgId); }
};

struct GroupMsgAckResp {};

struct GroupGetOfflineMsgReq : ServerReqBase {
  QString gid;
  QString startId;

  void fields(Wire& wire) { wire("gid", gid)("start_id", startId); }
};

struct GroupGetOfflineMsgResp {
  QString gId;
  QList<GroupMsgData> msgs;

  void fields(Wire& wire) {
    struct Stored : GroupMsgData {
      void fields(Wire& wire) { wire("msgid", msgId)("msg_time", time)("src_uid", fromUid)("msg_data", msgData); }
    };
    QList<Stored> stored;
    wire("gid", gId)("msg_data", stored);
    for (Stored& message : stored) {
      message.gid = gId;
      if (!message.msgData.isNull()) msgs.append(message);
    }
  }
};

struct GroupGetUploadSessionReq : OfGroup {};

struct GroupGetUploadSessionResp : ServerRespBase {
  QByteArray session;

  void fields(Wire& wire) { wire("session", session); }
};

struct GroupGetDeleteSessionReq : ServerReqBase {
  QString gid;
  QString uid;

  void fields(Wire& wire) { wire("gid", gid)("uid", uid); }
};

struct GroupGetDeleteSessionResp : ServerRespBase {
  QByteArray session;

  void fields(Wire& wire) { wire("session", session); }
};

struct GroupFileUploadContent {
  QString gid;
  QString uid;
  QString time;
  QString fileMd5;  // the MD5 as text; it is also sent as text, not as 16 bytes
  QString fileName;
  QString fileType;
  int fileSize = 0;

  void fields(Wire& wire) {
    wire("gid", gid);
    wire("uid", uid);
    wire("time", time);
    wire("file_md5", fileMd5);
    wire("file_name", fileName);
    wire("file_type", fileType);
    wire("file_size", fileSize);
  }
};

struct GroupFileUploadReq : ServerReqBase, GroupFileUploadContent {};

struct MultiCreateReq : ServerReqBase {
  QString subject;
};

struct MultiSetInfoReq : ServerReqBase {
  QString chatId;
  QString subject;
};

struct MultiGetMemberReq : ServerReqBase {
  QString chatId;
};

struct MultiExitReq : ServerReqBase {
  QString chatId;
};

struct MultiSendMsgReq : ServerReqBase {
  GroupMsgData msg;
};

struct MultiMsgAckReq : ServerReqBase {
  QString chatId;
  QString ackMsgId;
};

struct MultiGetOffLineMsgReq : ServerReqBase {
  QString chatId;
  QString startId;
};

}  // namespace velmora

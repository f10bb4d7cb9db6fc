#pragma once

#include <QtCore/QVariant>

#include "imsocket/client/Wire.h"

namespace velmora {

// What callers ask the "msg" service, and what they hear. Ids are decimal texts.

namespace Msgtype {
enum : int { MSG_TYPE_NORMAL = 1, MSG_TYPE_AUTO = 2, MSG_TYPE_HELLO = 3 };
}

// The kinds of control messages.
namespace MsgCmTypes {
enum : int {
  MSG_CM_TYPE_INPUT_STATE = 1,  // the other one is typing
  MSG_CM_TYPE_SEND_FILE_CMD = 2,
  MSG_CM_TYPE_SEND_PIC_ASSISTANT = 3,  // a picture for the user's own desktop
  MSG_CM_TYPE_READ = 4,                // the data is the id of the message that was read
  MSG_CM_INTERPHONE_READ = 5,
};
}

namespace PushMsgType {
enum : int { PUSH_SYS_MSG = 1, PUSH_PERSONAL_MSG = 2, PUSH_RESUME_MSG = 3, PUSH_PAY_RESULT_MSG = 4 };
}

// Why a message was refused.
namespace MsgErrorCode {
enum : int {
  PB_MSG_SEND_RESP_USER_NOT_FRIEND = 402011,
  PB_MSG_SEND_RESP_BLOCK_UIDB = 402012,
  PB_MSG_SEND_RESP_FREQUENCY_EXCEEDED = 402013,
  PB_MSG_SEND_RESP_ADS = 402014,
  PB_MSG_SEND_RESP_FILTER = 402015,
  PB_MSG_SEND_RESP_SMS_SEND_FAIL = 402016,
};
}

// The message goes out with the client type of this app.
struct MsgSendReq : ServerReqBase {
  QString msgId;  // the sender's; copies of a message share it
  QString toUid;
  QString fromUid;
  QString time;  // seconds since 1970
  quint32 msgType = Msgtype::MSG_TYPE_NORMAL;
  QString detail;           // named by every request of every service from now on
  int fromSourceType = -1;  // not sent
  QString msgData;          // the chat message XML
  bool isTmpMsg = false;    // to somebody who is no verified friend

  void fields(Wire& wire);
};

struct MsgSendResp : ServerRespBase {};
struct MsgSendTmpResp : ServerRespBase {};

struct MsgAckReq : ServerReqBase {
  QString toUid;  // who sent the message
  QString fromUid;
  QString ackMsgId;
  bool isTmpMsg = false;
  quint32 sourceType = 0;  // ClientType of the sender, if it is known

  void fields(Wire& wire) {
    wire("from_uid", fromUid)("to_uid", toUid)("ack_msgid", ackMsgId);
    if (sourceType != 0) wire("to_source_type", sourceType);
  }
};

// The sender is whoever is logged in.
struct MsgSendCmReq : ServerReqBase {
  QString toUid;
  QString fromUid;  // not sent
  int type = -1;    // MsgCmTypes
  QString time;
  QVariant cmData;  // a value for MSG_CM_TYPE_INPUT_STATE, else a text

  void fields(Wire& wire);
};

// "0" and "0" ask for the first page; the answer tells where the next one starts.
struct MsgGetOffLineReq : ServerReqBase {
  QString startTime = "0";
  QString startID = "0";
  int msgType = 0;
  quint32 count = 0;  // 0 leaves it to the server

  void fields(Wire& wire) {
    wire("start_time", startTime)("start_id", startID)("msg_type", msgType);
    if (count > 0) wire("count", count);
  }
};

struct MsgGetOffLineResp {
  QString lastMsgTime;
  QString lastMsgId;
  quint32 count = 0;  // 0 when nothing is left
};

struct MsgGetOfflineMsgCountResp {
  int msgCount = -1;
};

struct MsgSendNotify {
  QString msgId;
  QString toUid;
  QString fromUid;
  QString time;            // seconds since 1970
  double time2 = qQNaN();  // the same, as the server sees it
  QString detail;          // never filled
  int fromSourceType = -1;
  QString msgData;
  bool isTmpMsg = false;
  QString noticeMsg;
  quint32 msgType = Msgtype::MSG_TYPE_NORMAL;

  void fields(Wire& wire) {
    wire.given("msgid", msgId).given("to_uid", toUid).given("from_uid", fromUid).given("msg_data", msgData);
    wire("time", time)("from_source_type", fromSourceType)("notice_msg", noticeMsg)("msg_type", msgType);
    if (wire.has("time32")) wire("time32", time2);
  }
};

// A message has reached the other one.
struct MsgAckNotify {
  QString ackMsgid;
  QString fromUid;
  int toSourceType = 0;
  QString toUid;

  void fields(Wire& wire) {
    wire.given("ack_msgid", ackMsgid).given("from_uid", fromUid).given("to_uid", toUid);
    wire("to_source_type", toSourceType);
  }
};

struct MsgSendCmNotify {
  QString fromUid;
  QString toUid;
  quint32 type = 0;  // MsgCmTypes
  QVariant cmData;   // as in MsgSendCmReq
  QString time;

  void fields(Wire& wire);
};

struct PushMsgNotify {
  quint32 pid = 0;
  quint32 cid = 0;
  int time = 0;  // seconds since 1970
  int msgTtl = 0;
  int msgType = 0;  // PushMsgType
  QString msgId;
  QString msgData;  // XML

  void fields(Wire& wire) {
    wire("pid", pid)("cid", cid)("time", time)("msg_ttl", msgTtl)("msg_type", msgType);
    wire.given("msgid", msgId).given("msg_data", msgData);
  }
};

}  // namespace velmora

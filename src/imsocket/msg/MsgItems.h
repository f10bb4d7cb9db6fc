#pragma once

#include <QtCore/QVariant>

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests, answers and notifications of the "msg" service. Ids are decimal texts.

namespace Msgtype {
enum : int { MSG_TYPE_NORMAL = 1, MSG_TYPE_AUTO = 2, MSG_TYPE_HELLO = 3 };
}

// The kinds of control messages.
namespace MsgCmTypes {
enum : int {
  MSG_CM_TYPE_INPUT_STATE = 1,  // the other user is typing
  MSG_CM_TYPE_SEND_FILE_CMD = 2,
  MSG_CM_TYPE_SEND_PIC_ASSISTANT = 3,  // a picture for the same user's desktop client
  MSG_CM_TYPE_READ = 4,                // the data is the id of the message that was read
  MSG_CM_INTERPHONE_READ = 5,
};
}

namespace PushMsgType {
enum : int { PUSH_SYS_MSG = 1, PUSH_PERSONAL_MSG = 2, PUSH_RESUME_MSG = 3, PUSH_PAY_RESULT_MSG = 4 };
}

// Result codes of a refused message.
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

// A chat message to be sent. The client type sent with it is always that of this app.
struct MsgSendReq : ServerReqBase {
  QString msgId;  // chosen by the sender; a message that is sent again keeps it, so that copies are recognized
  QString toUid;
  QString fromUid;
  QString time;  // seconds since 1970
  quint32 msgType = Msgtype::MSG_TYPE_NORMAL;
  QString detail;           // not set by the app; sent as source_detail with this and all later requests
  int fromSourceType = -1;  // not sent: the server gets this app's client type instead
  QString msgData;          // the chat message XML
  bool isTmpMsg = false;    // the receiver is no verified friend

  void fields(Wire& wire);
};

struct MsgSendResp : ServerRespBase {};
struct MsgSendTmpResp : ServerRespBase {};

struct MsgAckReq : ServerReqBase {
  QString toUid;  // receiver of the acknowledgement: the user who sent the message
  QString fromUid;
  QString ackMsgId;
  bool isTmpMsg = false;
  quint32 sourceType = 0;  // ClientType of the user who sent the message; 0 if unknown

  void fields(Wire& wire) {
    wire("from_uid", fromUid)("to_uid", toUid)("ack_msgid", ackMsgId);
    if (sourceType != 0) wire("to_source_type", sourceType);
  }
};

// A control message to be sent. The sender is always the user who is logged in.
struct MsgSendCmReq : ServerReqBase {
  QString toUid;
  QString fromUid;  // not sent
  int type = -1;    // MsgCmTypes
  QString time;
  QVariant cmData;  // for MSG_CM_TYPE_INPUT_STATE any value that Amf3 can encode, else a text

  void fields(Wire& wire);
};

// Requests a page of stored messages: the first one from "0", the next from lastMsgTime and lastMsgId of the answer.
struct MsgGetOffLineReq : ServerReqBase {
  QString startTime = "0";
  QString startID = "0";
  int msgType = 0;
  quint32 count = 0;  // messages in the page; 0: the server decides

  void fields(Wire& wire) {
    wire("start_time", startTime)("start_id", startID)("msg_type", msgType);
    if (count > 0) wire("count", count);
  }
};

struct MsgGetOffLineResp {
  QString lastMsgTime;
  QString lastMsgId;
  quint32 count = 0;  // messages in this page; after a success, 0 means that none are left
};

struct MsgGetOfflineMsgCountResp {
  int msgCount = -1;
};

struct MsgSendNotify {
  QString msgId;
  QString toUid;
  QString fromUid;
  QString time;            // seconds since 1970, by the sender's clock
  double time2 = qQNaN();  // the same time by the server's clock; NaN if it is missing
  QString detail;          // always null: the server's message has no such field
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

// A message has been received by the other user.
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
  QVariant cmData;   // for MSG_CM_TYPE_INPUT_STATE any value that Amf3 can decode, else a text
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

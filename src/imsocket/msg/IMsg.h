#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/msg/MsgItems.h"

namespace velmora {

// The "msg" service: chat messages between two people, control messages (such as "is typing" and "has read"), and push
// messages. It stores nothing: its callers have to store messages, send lost ones again and recognize duplicates.
class IMsg : public Service {
 public:
  // Events for addListener(). Contents, in this order: a MsgSendNotify, a MsgAckNotify, a MsgSendCmNotify, a
  // PushMsgNotify.
  static constexpr char MSG_NOTIFY[] = "msg_notify";
  static constexpr char MSG_ACK_NOTIFY[] = "msg_ack_notify";
  static constexpr char CM_NOTIFY[] = "msg_com_notify";
  static constexpr char PUSH_NOTIFY[] = "msg_push_notify";

  // Sends a message. The callback gets a MsgSendResp or a MsgSendTmpResp. The result code SUCCESS means that the server
  // has the message; MSG_ACK_NOTIFY reports when the other user has received it.
  void sendMsg(const MsgSendReq& req, const SocketCallback& callback, Args args = {}) const {
    req.isTmpMsg ? sendTmp_(req, callback, std::move(args)) : send_(req, callback, std::move(args));
  }
  // Requests one page of the messages that the server has stored while the user was offline. The listeners get each
  // message, marked as OFFLINE; then the callback gets a MsgGetOffLineResp. Store all of them before you request the
  // next page: the server then deletes this one.
  // Do not call it during a login. IMSocket::setNotifyGate() then holds the messages back, and they could be lost.
  Operation<MsgGetOffLineReq> getOfflineMsg{this, MSG_OFFLINE, "CMsgGetOfflineMsgReq"};
  Operation<MsgSendCmReq> sendCm{this, R_MSG_CM, "CMsgCommonReq"};
  // Tells the sender and the server that a message has been received. Call it only when the message is stored, since
  // the server may then delete its copy.
  void msgAck(const MsgAckReq& req, const SocketCallback& callback, Args args = {}) const {
    (req.isTmpMsg ? ackTmp_ : ack_)(req, callback, std::move(args));
  }

 protected:
  using Service::Service;

  static constexpr char R_MSG_SEND[] = "send", R_MSG_SEND_TMP[] = "send_tmp", R_ACK[] = "ack", R_ACK_TMP[] = "ack_tmp",
                        R_MSG_CM[] = "cm", MSG_OFFLINE[] = "get_offline_msg",
                        MSG_OFFLINE_COUNT[] = "get_offline_msg_count";
  // Sub-commands of the server's notifications.
  static constexpr char N_MSG_NOTIFY[] = "notify", N_MSG_NOTIFY_TMP[] = "tmp_notify", N_ACK_NOTIFY[] = "ack_notify",
                        N_ACK_TMP_NOTIFY[] = "ack_tmp_notify", N_MSG_CM_NOTIFY[] = "cm_notify",
                        N_MSG_PUSH_NOTIFY[] = "push_notify";

 private:
  Operation<MsgSendReq, MsgSendResp> send_{this, R_MSG_SEND, "CMsgPBContent", "CMsgSendResp", RECEIPT};
  Operation<MsgSendReq, MsgSendTmpResp> sendTmp_{this, R_MSG_SEND_TMP, "CMsgPBContent", "CMsgSendTmpResp", RECEIPT};
  Operation<MsgAckReq> ack_{this, R_ACK, "CMsgAckContent"}, ackTmp_{this, R_ACK_TMP, "CMsgAckContent"};
};

class MsgManage : public IMsg {
 public:
  static constexpr char CMD[] = "msg";

  MsgManage();
  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/msg/MsgItems.h"

namespace velmora {

// The "msg" service: chat messages between two people, typing and read notices, pushes, and what came while the user
// was away. It keeps nothing: resending, storing and telling duplicates apart are up to its callers.
class IMsg : public Service {
 public:
  // What listeners hear: MsgSendNotify, MsgAckNotify, MsgSendCmNotify and PushMsgNotify.
  static constexpr char MSG_NOTIFY[] = "msg_notify";
  static constexpr char MSG_ACK_NOTIFY[] = "msg_ack_notify";
  static constexpr char CM_NOTIFY[] = "msg_com_notify";
  static constexpr char PUSH_NOTIFY[] = "msg_push_notify";

  // Answered with a MsgSendResp or a MsgSendTmpResp once the server has the message.
  void sendMsg(const MsgSendReq& req, const SocketCallback& callback, Args args = {}) const {
    req.isTmpMsg ? sendTmp_(req, callback, std::move(args)) : send_(req, callback, std::move(args));
  }
  // One page of what waited for the user. The listeners have heard all of it, marked as offline, before the callback
  // gets a MsgGetOffLineResp.
  Operation<MsgGetOffLineReq> getOfflineMsg{this, MSG_OFFLINE, "CMsgGetOfflineMsgReq"};
  Operation<MsgSendCmReq> sendCm{this, R_MSG_CM, "CMsgCommonReq"};
  // Tells the sender that his message is here.
  void msgAck(const MsgAckReq& req, const SocketCallback& callback, Args args = {}) const {
    (req.isTmpMsg ? ackTmp_ : ack_)(req, callback, std::move(args));
  }

 protected:
  using Service::Service;

  static constexpr char R_MSG_SEND[] = "send", R_MSG_SEND_TMP[] = "send_tmp", R_ACK[] = "ack", R_ACK_TMP[] = "ack_tmp",
                        R_MSG_CM[] = "cm", MSG_OFFLINE[] = "get_offline_msg",
                        MSG_OFFLINE_COUNT[] = "get_offline_msg_count";
  // What the server sends by itself.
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

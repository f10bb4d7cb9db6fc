#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/msg/MsgItems.h"

namespace velmora {

// The "msg" service: chat messages between two people, typing and read notices, pushes, and what came while the user
// was away. It keeps nothing: resending, storing and telling duplicates apart are up to its callers.
class IMsg : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // What listeners hear: MsgSendNotify, MsgAckNotify, MsgSendCmNotify and PushMsgNotify.
  static constexpr char MSG_NOTIFY[] = "msg_notify";
  static constexpr char MSG_ACK_NOTIFY[] = "msg_ack_notify";
  static constexpr char CM_NOTIFY[] = "msg_com_notify";
  static constexpr char PUSH_NOTIFY[] = "msg_push_notify";

  // Answered with a MsgSendResp or a MsgSendTmpResp once the server has the message.
  virtual void sendMsg(const MsgSendReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // One page of what waited for the user. The listeners have heard all of it, marked as offline, before the callback
  // gets a MsgGetOffLineResp.
  virtual void getOfflineMsg(const MsgGetOffLineReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void sendCm(const MsgSendCmReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Tells the sender that his message is here.
  virtual void msgAck(const MsgAckReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora

#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/msg/IMsg.h"

namespace velmora {

// The client of the "msg" service. It keeps nothing but its listeners.
class MsgManage : public ServiceClient, public IMsg {
 public:
  static constexpr char CMD[] = "msg";

  void sendMsg(const MsgSendReq& req, const SocketCallback& callback, Args args) override;
  void getOfflineMsg(const MsgGetOffLineReq& req, const SocketCallback& callback, Args args) override;
  void sendCm(const MsgSendCmReq& req, const SocketCallback& callback, Args args) override;
  void msgAck(const MsgAckReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

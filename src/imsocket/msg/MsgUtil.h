#pragma once

#include "imsocket/msg/MsgItems.h"
#include "msg/Msg.pb.h"

namespace velmora {

// Turns the messages of the "msg" service into the items that callers see.
class MsgUtil {
 public:
  static MsgSendResp send_resp(const proto::msg::CMsgSendResp& message);
  static MsgSendTmpResp send_tmp_resp(const proto::msg::CMsgSendTmpResp& message);
  static MsgGetOffLineResp get_offline_msg(const proto::msg::CMsgGetOfflineMsgResp& message);
  static MsgGetOfflineMsgCountResp get_offline_msg_count(const proto::msg::CMsgGetOfflineMsgCountResp& message);

  static MsgSendNotify notify(const proto::msg::CMsgPBContent& message);
  static MsgAckNotify ack_notify(const proto::msg::CMsgAckContent& message);
  // None without data, or when an input state is no value.
  static std::optional<MsgSendCmNotify> cm_notify(const proto::msg::CMsgCommonReq& message);
  static PushMsgNotify push_notify(const proto::msg::CPushMsgPBContent& message);
};

}  // namespace velmora

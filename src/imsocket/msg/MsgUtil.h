/*
 * Binds each message type of the "msg" service to a shared decoder: decodeReply for answers to
 * requests, decodeNotify for what the server sends unasked.
 */
#pragma once

#include "imsocket/client/Envelope.h"
#include "msg/Msg.pb.h"

namespace velmora {

// Functions that decode the messages of the "msg" service from their envelopes.
class MsgUtil {
 public:
  static constexpr auto send_resp = decodeReply<proto::msg::CMsgSendResp>;
  static constexpr auto send_tmp_resp = decodeReply<proto::msg::CMsgSendTmpResp>;
  static constexpr auto get_offline_msg = decodeReply<proto::msg::CMsgGetOfflineMsgResp>;
  static constexpr auto get_offline_msg_count = decodeReply<proto::msg::CMsgGetOfflineMsgCountResp>;
  // The first three notifications arrive in the same message types that requests use for sending;
  // only push messages have their own.
  static constexpr auto notify = decodeNotify<proto::msg::CMsgPBContent>;
  static constexpr auto ack_notify = decodeNotify<proto::msg::CMsgAckContent>;
  static constexpr auto cm_notify = decodeNotify<proto::msg::CMsgCommonReq>;
  static constexpr auto push_notify = decodeNotify<proto::msg::CPushMsgPBContent>;
};

}  // namespace velmora

#pragma once

#include "group/Group.pb.h"
#include "group/Multi.pb.h"
#include "imsocket/client/Envelope.h"
#include "imsocket/group/MemberItems.h"

namespace velmora {

// Of a reply that has no fields, and so needs no body.
template <class Message>
std::shared_ptr<Message> bareReply(const proto::CProtocolServerResp& envelope) {
  return envelope.type() == proto::PACK_TYPE_RESP ? std::make_shared<Message>() : nullptr;
}

// Reads the answers that are known although their requests are not. Each gives nothing for an envelope of another kind,
// or when the body that it needs cannot be read. No screen uses it yet.
class GroupUtil {
 public:
  using Envelope = proto::CProtocolServerResp;

  static constexpr auto multiCreate = decodeReply<proto::group::CMultiCreateResp>;
  static constexpr auto multiAddMember = decodeReply<proto::group::CMultiAddMemberResp>;
  static constexpr auto multiExit = bareReply<proto::group::CMultiExitResp>;
  static constexpr auto multiGetMembers = decodeReply<proto::group::CMultiGetMembersResp>;
  static constexpr auto multiGetInfo = decodeReply<proto::group::CMultiGetInfoResp>;
  static constexpr auto multiSetInfo = bareReply<proto::group::CMultiSetInfoResp>;
  static constexpr auto multiMsgSend = decodeReply<proto::group::CMultiMsgSendResp>;
  static constexpr auto multiMsgAck = bareReply<proto::group::CMultiMsgAckResp>;
  static constexpr auto multiGetOfflineMsg = decodeReply<proto::group::CMultiGetOfflineMsgResp>;
  static constexpr auto multiMsgNotify = decodeNotify<proto::group::CMultiMsgContent>;

  static std::optional<GroupCheckUrlAndGetInfoResp> checkUrlAndGetInfo(const Envelope& envelope) {
    const auto message = decodeReply<proto::group::CGroupCheckUrlAndGetInfoResp>(envelope);
    if (!message) return std::nullopt;
    return Wire::read<GroupCheckUrlAndGetInfoResp>(*message, int(envelope.code()), envelope.protocol_content());
  }
};

}  // namespace velmora

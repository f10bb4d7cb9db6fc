#pragma once

#include "group/Group.pb.h"
#include "group/Multi.pb.h"
#include "imsocket/client/Envelope.h"
#include "imsocket/group/MemberItems.h"

namespace velmora {

// Decodes a reply without fields: returns an empty message, whatever the body is; null if the envelope is not a reply.
template <class Message>
std::shared_ptr<Message> bareReply(const proto::CProtocolServerResp& envelope) {
  return envelope.type() == proto::PACK_TYPE_RESP ? std::make_shared<Message>() : nullptr;
}

// Functions that decode messages about chat groups. The app does not use them yet, because the format of the matching
// requests is unknown (see Service::Unserved).
//
// multiMsgNotify decodes a notification, all others decode a reply. They return null or nullopt if the message is not
// of that type, or if its body is missing or unreadable. multiExit, multiSetInfo and multiMsgAck ignore the body, since
// their replies have no fields.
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

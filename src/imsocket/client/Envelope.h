#pragma once

#include "Envelope.pb.h"
#include "imsocket/client/Decode.h"

namespace velmora {

// The message of a reply; null when the envelope is none, has no body, or holds something else.
template <class Message>
std::shared_ptr<Message> decodeReply(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_RESP || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

// The message of a notification; null when the envelope is none, has no body, or holds something else.
template <class Message>
std::shared_ptr<Message> decodeNotify(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_NOTIFY || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

// The reply to something of which only the code counts: the envelope itself.
inline const proto::CProtocolServerResp* plainReply(const proto::CProtocolServerResp& envelope) {
  return envelope.type() == proto::PACK_TYPE_RESP ? &envelope : nullptr;
}

}  // namespace velmora

#pragma once

#include "Envelope.pb.h"
#include "imsocket/client/Decode.h"

namespace velmora {

// Returns a reply's message; null if the envelope has another type, or its body is missing or does not decode.
template <class Message>
std::shared_ptr<Message> decodeReply(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_RESP || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

// Returns a notification's message; null if the envelope has another type, or its body is missing or does not decode.
template <class Message>
std::shared_ptr<Message> decodeNotify(const proto::CProtocolServerResp& envelope) {
  if (envelope.type() != proto::PACK_TYPE_NOTIFY || !envelope.has_protocol_content()) return nullptr;
  return decode<Message>(envelope.protocol_content());
}

// For replies that consist of a result code alone: returns the envelope; null if it is not a reply.
inline const proto::CProtocolServerResp* plainReply(const proto::CProtocolServerResp& envelope) {
  return envelope.type() == proto::PACK_TYPE_RESP ? &envelope : nullptr;
}

}  // namespace velmora

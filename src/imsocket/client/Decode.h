#pragma once

#include <google/protobuf/message.h>

#include <QtCore/QByteArrayView>
#include <QtCore/QString>
#include <memory>

namespace velmora {

// Decodes a protocol message. Returns false if the bytes are invalid, if a field that is not repeated occurs twice, or
// if the message has too many list elements and unknown fields (limits::RECORDS). `error` then has the reason, if it is
// known.
[[nodiscard]] bool decodeInto(google::protobuf::Message& message, QByteArrayView bytes, QString* error = nullptr);

// Returns the decoded message; null if it does not decode.
//
//   const auto login = decode<proto::user::CUserLoginResp>(envelope.protocol_content());
template <class Message>
[[nodiscard]] std::shared_ptr<Message> decode(QByteArrayView bytes, QString* error = nullptr) {
  auto message = std::make_shared<Message>();
  return decodeInto(*message, bytes, error) ? message : nullptr;
}

}  // namespace velmora

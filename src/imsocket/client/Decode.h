#pragma once

#include <google/protobuf/message.h>

#include <QtCore/QByteArrayView>
#include <QtCore/QString>
#include <memory>

namespace velmora {

// Reads a message as every service does: by the stock runtime, but a message in which a field that is not repeated
// occurs twice is refused, and so are groups. False when it does not decode; error then tells why, if it is known.
[[nodiscard]] bool decodeInto(google::protobuf::Message& message, QByteArrayView bytes, QString* error = nullptr);

// The message, or null when it does not decode.
//
//   const auto login = decode<proto::user::CUserLoginResp>(envelope.protocol_content());
template <class Message>
[[nodiscard]] std::shared_ptr<Message> decode(QByteArrayView bytes, QString* error = nullptr) {
  auto message = std::make_shared<Message>();
  return decodeInto(*message, bytes, error) ? message : nullptr;
}

}  // namespace velmora

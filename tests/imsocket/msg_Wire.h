#pragma once

#include "transport_Line.h"

namespace velmora {

// Tests a service client byte for byte: what it sends, and what it makes of given bytes.
class OnTheWire : public Line {
 protected:
  explicit OnTheWire(const char* cmd) : cmd_(cmd) { reset(); }
  ~OnTheWire() override { reset(); }

  // Returns the operation and the body, as hex, of the request that `send` sends; "nothing" if it sends none or
  // several.
  QByteArray sent(const std::function<void()>& send) {
    if (!socket.getConnected()) connectNow();
    server.requests.clear();
    send();
    settle();
    if (server.requests.size() != 1) return "nothing";
    return QByteArray::fromStdString(server.requests[0].sub_cmd() + ' ') +
           QByteArray::fromStdString(server.requests[0].protocol_content()).toHex().toUpper();
  }
  // Returns what the caller receives when the server answers with this body.
  SocketDataAgent answered(const char* subCmd, const std::function<void(const SocketCallback&)>& ask, const char* hex,
                           quint32 code = SocketErrorCode::SUCCESS) {
    if (!socket.getConnected()) connectNow();
    server.onRaw(cmd_, subCmd, [=](auto&, const auto&, std::string& body) {
      body = QByteArray::fromHex(hex).toStdString();
      return code;
    });
    SocketDataAgent answer;
    ask([&](const SocketDataAgent& agent) { answer = agent; });
    settle();
    return answer;
  }
  // Returns an envelope as the server sends it: a notification, or another kind if `type` is set. It has no body if
  // `hex` is null.
  QByteArray envelope(const char* subCmd, const QByteArray& hex, int type = proto::PACK_TYPE_NOTIFY) {
    proto::CProtocolServerResp envelope;
    envelope.set_cmd(cmd_);
    envelope.set_sub_cmd(subCmd);
    envelope.set_type(type);
    if (!hex.isNull()) envelope.set_protocol_content(QByteArray::fromHex(hex).toStdString());
    return QByteArray::fromStdString(envelope.SerializeAsString());
  }
  void tell(const char* subCmd, const QByteArray& hex, int type = proto::PACK_TYPE_NOTIFY) {
    PlainClient::receiveEmbedded(envelope(subCmd, hex, type), SocketDataAgent::ONLINE);
  }

 private:
  static void reset() {
    Control::getInstance().uid = "0";
    Control::getInstance().sourceDetail = QString();
  }
  const char* cmd_;
};

template <class Item, class Set>
Item with(Set set) {
  Item item;
  set(item);
  return item;
}

}  // namespace velmora

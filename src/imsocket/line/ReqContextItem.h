#pragma once

#include <google/protobuf/message.h>

#include "Envelope.pb.h"
#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/line/CsHeader.h"

namespace velmora {

// One request in flight, or one notification on its way to its service.
struct ReqContextItem {
  // Names in the form in which the envelope has them: to turn them into QString and back took as long as the cipher.
  std::string cmd;          // the service, such as "user"
  std::string subCmd;       // the operation within it, such as "login"
  SocketCallback callBack;  // without one, the request is sent and forgotten
  // Before sending: the service's own message, or nothing for a request without a body. After: the server's envelope.
  std::shared_ptr<const google::protobuf::Message> content;
  qint64 time = 0;  // when it was made or last sent again, in milliseconds since the start of the process
  int sendType = HEADER_CMD_COMMON;
  int dataType = 0;  // SocketDataAgent::ONLINE or OFFLINE, once received
  quint32 retryCount = 0;
  quint32 timeOut = 0;  // milliseconds
  bool isEncrypt = false;
  std::vector<std::any> args;

  ReqContextItem Copy() const { return *this; }
  // The server's envelope, of an item that the engine hands to a receiver.
  const proto::CProtocolServerResp& response() const {
    return dynamic_cast<const proto::CProtocolServerResp&>(*content);
  }
};

}  // namespace velmora

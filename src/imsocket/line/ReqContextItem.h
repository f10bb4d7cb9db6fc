#pragma once

#include <google/protobuf/message.h>

#include "Envelope.pb.h"
#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/line/CsHeader.h"

namespace velmora {

// A request in flight, or a reply or notification that the engine passes to its service.
struct ReqContextItem {
  // The names are std::string, as in the envelope: converting them to QString and back took as long as the encryption.
  std::string cmd;          // the service, such as "user"
  std::string subCmd;       // the operation of the service, such as "login"
  SocketCallback callBack;  // empty in a notification, and in a request whose reply is to be ignored
  // In a request, the service's message; null if there is no body. In a reply or notification, the server's envelope.
  std::shared_ptr<const google::protobuf::Message> content;
  qint64 time = 0;  // when it was created or last sent again, in milliseconds since the start of the process
  int sendType = HEADER_CMD_COMMON;
  // In a reply or notification: SocketDataAgent::ONLINE, or OFFLINE if it was in the server's store of missed messages.
  int dataType = 0;
  quint32 retryCount = 0;
  quint32 timeOut = 0;  // milliseconds
  bool isEncrypt = false;
  std::vector<std::any> args;

  ReqContextItem Copy() const { return *this; }
  // Returns the server's envelope. Do not call it for a request, which contains none.
  const proto::CProtocolServerResp& response() const {
    return dynamic_cast<const proto::CProtocolServerResp&>(*content);
  }
};

}  // namespace velmora

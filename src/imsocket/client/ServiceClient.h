#pragma once

#include "imsocket/client/ServerReqBase.h"
#include "imsocket/line/Control.h"

namespace velmora {

// What a service client may do with the request engine beyond what the whole app may.
class ServiceClient : public SocketListener {
 protected:
  // Sends a request with the time-out and the re-sends that its item asks for.
  static void request(std::string cmd, std::string subCmd, const ServerReqBase& item,
                      std::shared_ptr<const google::protobuf::Message> content, const SocketCallback& callBack,
                      std::vector<std::any> args = {}, int sendType = HEADER_CMD_COMMON, bool isEncrypt = true);
  // Takes an envelope that came inside another message.
  static void receiveEmbedded(const QByteArray& envelope, int dataType);
  // After a logout: no request in flight is answered, and the session key is forgotten.
  static void clearEngine();
};

}  // namespace velmora

#pragma once

#include "imsocket/client/ServerReqBase.h"
#include "imsocket/line/Control.h"

namespace velmora {

// Gives the service clients access to the request engine, also to functions that other classes cannot call.
class ServiceClient : public SocketListener {
 protected:
  // Sends a request. `item` says how long to wait for an answer, and how often to send the request again.
  static void request(std::string cmd, std::string subCmd, const ServerReqBase& item,
                      std::shared_ptr<const google::protobuf::Message> content, const SocketCallback& callBack,
                      std::vector<std::any> args = {}, int sendType = HEADER_CMD_COMMON, bool isEncrypt = true);
  // Handles an envelope that was contained in another message, such as one from the server's store of missed messages.
  // `dataType` is SocketDataAgent::ONLINE or OFFLINE.
  static void receiveEmbedded(const QByteArray& envelope, int dataType);
  // Call it after a logout: drops the requests in flight without calling their callbacks, and stops using the session
  // key.
  static void clearEngine();
};

}  // namespace velmora

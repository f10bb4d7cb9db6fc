#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/line/ICustomSocket.h"

namespace velmora {

// The interface of the request engine, which Control implements.
class IControl {
 public:
  virtual ~IControl() = default;
  // Returns the connection to the IM server. The first call creates it.
  virtual ICustomSocket& socket() = 0;
  // Sends a request. Its callback is called at most once: with the reply, or by polling() after a time-out. The
  // callback is not called if there is no session key to encrypt the request with, or if a logout or a new handshake
  // comes first.
  virtual void addReq(const ReqContextItem& item) = 0;
  // Registers the receiver for the replies and notifications of a service. The receiver must live as long as the
  // engine.
  virtual void registerIReceiveChild(const std::string& cmd, IReceiver& receiver) = 0;
  virtual void keepLive(int channelId) = 0;
  // Checks the requests in flight: if one has had no answer in time, it is sent again, or ends with SEND_DATA_TIMEOUT.
  virtual void polling() = 0;
  virtual void echo() = 0;
  virtual void setBackground() = 0;
};

}  // namespace velmora

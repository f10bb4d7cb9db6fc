#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/line/ICustomSocket.h"

namespace velmora {

// The request engine, as the service clients and the facade see it.
class IControl {
 public:
  virtual ~IControl() = default;
  // The one connection, made on the first call.
  virtual ICustomSocket& socket() = 0;
  // Sends a request; its callback hears at most once, from the reply or from polling().
  virtual void addReq(const ReqContextItem& item) = 0;
  // The receiver for that service from now on. It must live as long as the engine.
  virtual void registerIReceiveChild(const std::string& cmd, IReceiver& receiver) = 0;
  virtual void keepLive(int channelId) = 0;
  // One pass over the requests in flight: sends again or gives up what nobody answered.
  virtual void polling() = 0;
  virtual void echo() = 0;
  virtual void setBackground() = 0;
};

}  // namespace velmora

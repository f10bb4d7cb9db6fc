#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/media/IMedia.h"

namespace velmora {

// The client of the "media" service. It keeps nothing but its listeners.
class MediaManage : public ServiceClient, public IMedia {
 public:
  static constexpr char CMD[] = "media";

  void start(const MediaStartReq& req, const SocketCallback& callback, Args args) override;
  void terminate(const MediaTerminateReq& req, const SocketCallback& callback, Args args) override;
  void ack(const MediaAckReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/web/Iweb.h"

namespace velmora {

// The client of the "web" service. It keeps nothing but its listeners.
class WebManage : public ServiceClient, public Iweb {
 public:
  static constexpr char CMD[] = "web";

  void remind(const WebRemindReq& req, const SocketCallback& callback, Args args) override;
  void recommendPost(const WebRecommendPostReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/hire/IHire.h"

namespace velmora {

// The client of the "hire" service. It keeps nothing.
class HireManager : public ServiceClient, public IHire {
 public:
  static constexpr char CMD[] = "hire";

  void hireHttpRequestReq(const HireHttpRequestReq& req, const SocketCallback& callback, Args args) override;
  void getResumeFreeCount(const HireGetResumeFreeCountReq& req, const SocketCallback& callback, Args args) override;
  void getResumeFree(const HireGetResumeFreeReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

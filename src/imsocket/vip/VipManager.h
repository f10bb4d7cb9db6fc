/*
 * Declares the client that answers the IVip interface through ServiceClient: requests go out with
 * a callback and extra arguments, and receive() takes a ReqContextItem and reports a bool.
 */
#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/vip/IVip.h"

namespace velmora {

// The client of the "vip" service. It keeps nothing.
class VipManager : public ServiceClient, public IVip {
 public:
  static constexpr char CMD[] = "vip";

  void getInfo(const GetVipInfoReq& req, const SocketCallback& callback, Args args) override;
  void getIssueInfo(const VipGetIssueInfoReq& req, const SocketCallback& callback, Args args) override;
  void getRecommendCount(const GetRecommendCountReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora

#pragma once

#include "imsocket/SocketDataAgent.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The merchant's paid services, for whoever does not want to speak the protocol. It keeps nothing.
class VIPBrokerManager : public AbstractModel {
 public:
  // Hears APIErrorCode::SUCCESS or the operation's own failure, and the answer as it came.
  using Callback = std::function<void(int code, const SocketDataAgent& agent)>;

  // The memberships, a GetVipInfoResp; or GETVIPBROKERINFO_FAIL.
  void checkIsVip(const Callback& callback);
  // Yesterday's figures, a VipGetIssueInfoResp; or GETISSUEINFO_FAIL.
  void getIssueInfo(const Callback& callback);
};

}  // namespace velmora

#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/vip/VipItems.h"

namespace velmora {

// The "vip" service: what the merchant has paid for, and the counts on the desks.
//
// The content of an answer is the item whose name ends in Resp in place of Req, whatever the code; none without a body.
class IVip : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  virtual void getInfo(const GetVipInfoReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getIssueInfo(const VipGetIssueInfoReq& req, const SocketCallback& callback, Args args = {}) = 0;
  virtual void getRecommendCount(const GetRecommendCountReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora

#pragma once

#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// What waits for the recruiter. No count is negative.
struct ZPNewsInfoVO {
  int freeResumeNewsNum = 0;
  int applyResumeNewsNum = 0;
  qint64 newTimes = Clock::instance().now();  // of the offer

  // The offer, with the markup of its colours.
  QString freeResumeNewsStr() const;
};

// The bean "zpNewsManager": loads the counters once for each login, and forgets them with the recruiter.
class ZPNewsManager : public AbstractLogicModel {
 public:
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  ZPNewsInfoVO zpNewsInfo;

  // The server is asked until they have come.
  void getZPNewsInfo(const Reply<ZPNewsInfoVO>& reply);
  void freeResumesTaken();

 private:
  std::optional<ZPNewsInfoVO> take(const Json& counts);

  bool loadFlag_ = false;
  HireCalls hire_;
  const Subscription userGone_ = UserSession::instance().onEnd([this] {
    loadFlag_ = false;
    zpNewsInfo = {};
  });
};

}  // namespace velmora

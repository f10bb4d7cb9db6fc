#pragma once

#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// The free résumés that the recruiter can take, and the new applications. The counts are never negative.
struct ZPNewsInfoVO {
  int freeResumeNewsNum = 0;
  int applyResumeNewsNum = 0;
  // The time by which the message stream sorts the offer of free résumés: when the offer was loaded or taken. Without
  // an offer, when this record was created.
  qint64 newTimes = Clock::instance().now();

  // Returns the text of the offer as HTML. If there are no free résumés, the text invites to the résumé search.
  QString freeResumeNewsStr() const;
};

// Loads how many free résumés and new applications the recruiter has, once after each login (bean "zpNewsManager").
class ZPNewsManager : public AbstractLogicModel {
 public:
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  ZPNewsInfoVO zpNewsInfo;

  // Asks the server only if it has not answered yet since the login.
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

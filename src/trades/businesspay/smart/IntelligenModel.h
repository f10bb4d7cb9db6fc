#pragma once

#include <set>

#include "businesspay/smart/Intelligent.h"
#include "model/UserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Reads, creates and changes smart promotions on the business web server, and switches them on and off.
class IntelligenModel : public AbstractLogicModel {
 public:
  IntelligenModel();

  std::shared_ptr<UserInfo> userInfo;

 private:
  void defineChanges();
  void readEntry(const Promoted& post, const Reply<IntelligentEntry>& reply, qint64 deadlineMs = 0);
  void commit(IntelligentOrder current, const std::optional<IntelligentEntry>& now, const Reply<QString>& reply);
  void switchOver(const PromotionSwitch& wanted, const Reply<QString>& reply);

  std::set<std::pair<QString, QString>> spent_;  // post id and code of each coupon used since login
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { spent_.clear(); });
  WebCalls web_;
};

}  // namespace velmora

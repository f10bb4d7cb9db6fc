#pragma once

#include "businesspay/smart/Intelligent.h"
#include "model/UserInfo.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Smart promotion on the business web server: it is read, made or changed, and switched on and off.
class IntelligenModel : public AbstractLogicModel {
 public:
  IntelligenModel();

  std::shared_ptr<UserInfo> userInfo;

 private:
  Outcome<Nothing> commit(const IntelligentOrder& order);
  Outcome<Nothing> switchOver(const IntelligentOrder& order);
  // The server has words for a success too, and the merchant reads them.
  void write(const QString& name, const Parameters& fields, const Reply<QString>& reply);

  WebCalls web_;
  Commits commits_{IntelligentEvent::INTELLIGENT_COMMIT};
  QSet<QString> switching_;  // the posts whose switch waits for the server
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { switching_.clear(); });
};

}  // namespace velmora

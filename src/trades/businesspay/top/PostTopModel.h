#pragma once

#include "businesspay/top/PostTop.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"
#include "services/calls/WebCalls.h"

namespace velmora {

struct RechargeInfoVO;

// Pins posts to the top of their lists. An order that the balance does not cover waits here, with its own post and
// choice, for the result of the pay page, and is then committed wherever the merchant has gone meanwhile.
class PostTopModel : public AbstractHandleModel {
 public:
  PostTopModel();

  std::shared_ptr<UserInfo> userInfo;

  void resultZhiFu(const std::shared_ptr<RechargeInfoVO>& result);

 private:
  void upload(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply);
  // Commits it if the balance covers it; else `lacking` hears the balance, or why that is not known.
  void commitIfCovered(const TopOrder& order, std::function<void()> covered, const Reply<Money>& lacking);
  void commit(const TopOrder& order);
  void write(const QString& name, const Promoted& post, const Parameters& fields, const QString& success);
  void readBalance(const Reply<Money>& reply);

  WebCalls web_;
  LineCalls line_;
  Commits commits_{PostTopEvent::TOP_COMMIT};
  int payments_ = 0;  // that have come in, for whatever order
  // By the id that the pay page got. Nothing: a commit for its post has been sent since.
  QHash<QString, std::optional<TopOrder>> unpaid_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { unpaid_.clear(); });
};

}  // namespace velmora

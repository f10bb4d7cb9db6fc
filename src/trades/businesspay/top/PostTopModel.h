#pragma once

#include "businesspay/top/PostTop.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/RelayCalls.h"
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
  void defineChanges();
  void upload(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply);
  void askForPayment(const TopOrder& order, Money lacking, const Reply<std::optional<RechargeOrder>>& reply);
  void commit(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply);
  void readBalance(const Reply<Money>& reply);
  void readState(const Promoted& post, const Reply<TopState>& reply);
  // What is paid from now on for earlier orders of this post stays in the account.
  void forgetUnpaid(const Promoted& post, const TopOrder* butThis = nullptr);

  WebCalls web_;
  RelayCalls relay_;
  int payments_ = 0;  // that have come in, for whatever order
  // By the id that the pay page got. Nothing: the merchant has bought or chosen something else for its post since.
  QHash<QString, std::optional<TopOrder>> unpaid_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { unpaid_.clear(); });
};

}  // namespace velmora

#pragma once

#include "businesspay/top/PostTop.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"
#include "services/payments/OpenOrders.h"

namespace velmora {

struct RechargeInfoVO;

// Pins and unpins posts at the top of their lists. If the merchant's balance is too low for an order, the order is sent
// after they have topped up the balance, even if they have left the screen. OpenOrders.h lists the exceptions.
class PostTopModel : public AbstractHandleModel {
 public:
  PostTopModel();

  std::shared_ptr<UserInfo> userInfo;

  void resultZhiFu(const std::shared_ptr<RechargeInfoVO>& result) { unpaid_.hear(*result); }
  void goOn() { unpaid_.goOn(); }

 private:
  void defineChanges();
  void findShortfall(const TopOrder& order, const Reply<ChangeKind::Opening>& reply);
  void findObjection(const TopOrder& order, const Reply<Nothing>& reply);
  void checkCoupons(const TopOrder& order, const Reply<Nothing>& reply);
  void commit(const TopOrder& order, const Reply<Nothing>& reply);
  void readBalance(const Reply<Money>& reply);
  void readState(const Promoted& post, const Reply<TopState>& reply);
  Call getInfo(const Promoted& post);
  Call getHours(const Promoted& post, TopType type);
  void readCost(const PlanQuery& asked, const Reply<Money>& reply, qint64 deadlineMs = 0);
  void readPrice(const TopOrder& order, const Reply<Money>& reply);

  WebCalls web_;
  RelayCalls relay_;
  OpenOrders unpaid_;
};

}  // namespace velmora

#pragma once

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "services/changes/Changes.h"
#include "services/payments/OpenOrders.h"
#include "services/recruiter/HireCalls.h"
#include "zp/packages/Packages.h"

namespace velmora {

// Buys packages of résumé downloads for the recruiter. If the balance is too low, the pay page opens first, and the
// package is bought after the payment. The shop then tells the recruiter the result itself, because the screen that has
// asked may be closed.
class ResumePackageShop : public AbstractController {
 public:
  ResumePackageShop();

  std::shared_ptr<UserInfo> userInfo;

  void afterPayHandler(const std::shared_ptr<RechargeInfoVO>& result) { unpaid_.hear(*result); }
  void goOn() { unpaid_.goOn(); }

 private:
  void findShortfall(const RechargeMoneyVO& wanted, const Reply<ChangeKind::Opening>& reply);
  void takePaidOne(qint64 initnum, bool reBuy);
  void offerToBuyAgain(qint64 initnum, const QString& reason);

  OpenOrders unpaid_;
  HireCalls hire_;
  LineCalls line_;
};

}  // namespace velmora

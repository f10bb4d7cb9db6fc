#pragma once

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "services/changes/Changes.h"
#include "services/payments/OpenOrders.h"
#include "services/recruiter/HireCalls.h"
#include "zp/packages/Packages.h"

namespace velmora {

// Buys a package from the balance, after the pay page has raised that where it is too low. The payment may end when the
// screen that asked is long gone, so the shop itself tells the recruiter what became of such a purchase.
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

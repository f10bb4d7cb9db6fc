#pragma once

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "runtime/Element.h"
#include "services/recruiter/HireCalls.h"
#include "zp/packages/Packages.h"

namespace velmora {

// Buys a package from the balance, after the pay page has raised that where it is too low. The payment may end when the
// screen that asked is long gone, so the shop itself tells the recruiter how it went.
class ResumePackageShop : public AbstractController {
 public:
  std::shared_ptr<UserInfo> userInfo;

  void buy(const RechargeMoneyVO& purchase);
  void afterPayHandler(const std::shared_ptr<RechargeInfoVO>& result);

 private:
  using Failed = std::function<void(const Failure&)>;

  void payResumePackage(qint64 initnum, const Failed& failed);
  void payUnderCover(qint64 initnum, const Failed& failed);
  void uncover();
  void offerToBuyAgain(qint64 initnum);

  QHash<QString, qint64> unpaid_;  // packages by their order identifier
  std::weak_ptr<Element> cover_;
  HireCalls hire_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    unpaid_.clear();
    uncover();
  });
};

}  // namespace velmora

#pragma once

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "runtime/Element.h"
#include "services/recruiter/HireCalls.h"
#include "ui/core/PopUpManager.h"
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

  // The orders under one identifier. A result tells them apart by its amount alone.
  struct Unpaid {
    std::map<Money, qint64> packages;  // by what was to be paid
    Money last;
  };

  void payResumePackage(qint64 initnum, const Failed& failed);
  void payUnderCover(qint64 initnum, const Failed& failed);
  void offerToBuyAgain(qint64 initnum);

  std::map<QString, Unpaid> unpaid_;
  int underWay_ = 0;
  std::weak_ptr<Element> cover_;
  HireCalls hire_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    unpaid_.clear();
    underWay_ = 0;
    if (const auto cover = cover_.lock(); cover && cover->parent()) PopUpManager::getInstance().cleanPool();
  });
};

}  // namespace velmora

#pragma once

#include "mvc/Event.h"
#include "utils/Json.h"

namespace velmora {

// So many downloads for one price.
struct ResumePackage {
  Money money;
  int num = 0;
  qint64 initnum = 0;  // by which it is bought
};

// What a recruiter without downloads is offered.
struct PackageOffer {
  QList<ResumePackage> paylist;
  Money balance;

  // Nothing without a package that can be read.
  static std::optional<PackageOffer> parse(const Json& result);
};

// The purchase of one package.
struct RechargeMoneyVO {
  // Each screen that sells packages has an order identifier of its own.
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview[] =
      "ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview_tembrok_0618";
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview[] = "zp_buy_resume_package_id_tembrok_0618";

  Money aboutToRechargeMoney;  // what the balance lacks
  qint64 iniNum = 0;
  QString identifyID;
};

namespace ZPResumeEvent {
inline constexpr Event<RechargeMoneyVO> BUY_RESUME_PACKAGE{"buy_resume_package"};
// His points and his balance may have changed: also when no answer has come.
inline constexpr Event<> PURCHASE_ENDED{"resume_package_purchase_ended"};
}  // namespace ZPResumeEvent

}  // namespace velmora

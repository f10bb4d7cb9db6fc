#pragma once

#include "mvc/Request.h"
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

// A package for which the balance has to be raised first.
struct RechargeMoneyVO {
  // The orders of each screen that sells packages begin in their own way.
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview[] =
      "ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview_tembrok_0618";
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview[] = "zp_buy_resume_package_id_tembrok_0618";

  Money aboutToRechargeMoney;  // what the balance lacks
  qint64 iniNum = 0;
  QString identifyID;
  Money price;
};

namespace ZPResumeEvent {
// Right before he pays: what he can spend by now; nothing where the server does not tell.
inline constexpr Request<Nothing, std::optional<Money>> GET_BALANCE{"get_balance_for_package"};
// Opens the pay page, and buys the package once that has been paid.
inline constexpr Event<RechargeMoneyVO> BUY_RESUME_PACKAGE{"buy_resume_package"};
// Buys the package of that initnum from the balance.
inline constexpr Change<qint64> PAY_RESUME_PACKAGE_EVENT{"pay_resume_package", "购买简历包"};
// His points and his balance may have changed: also when no answer has come.
inline constexpr Event<> PURCHASE_ENDED{"resume_package_purchase_ended"};
}  // namespace ZPResumeEvent

}  // namespace velmora

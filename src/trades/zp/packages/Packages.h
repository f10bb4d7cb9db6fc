#pragma once

#include "mvc/Request.h"
#include "utils/Json.h"

namespace velmora {

// A number of résumé downloads that is sold at one price.
struct ResumePackage {
  Money money;
  int num = 0;
  qint64 initnum = 0;  // the server's number for the package, sent to buy it
};

// The packages that are offered to a recruiter who has no downloads left.
struct PackageOffer {
  QList<ResumePackage> paylist;
  Money balance;

  // Returns nullopt if no package can be read.
  static std::optional<PackageOffer> parse(const Json& result);
};

// A package that the recruiter wants to buy.
struct RechargeMoneyVO {
  // The beginnings of the order numbers, one for each screen that sells packages.
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview[] =
      "ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview_tembrok_0618";
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview[] = "zp_buy_resume_package_id_tembrok_0618";

  Money aboutToRechargeMoney = {};  // what the balance lacked when the package was offered
  qint64 iniNum = 0;
  QString identifyID = {};
  Money price = {};  // 0 if the recruiter has paid it already, so that the pay page does not open again

  bool operator==(const RechargeMoneyVO& other) const { return iniNum == other.iniNum; }
};

namespace ZPResumeEvent {
inline constexpr Change<RechargeMoneyVO> PAY_RESUME_PACKAGE_EVENT{"pay_resume_package", "购买简历包"};
// Sent when a purchase has ended, even without an answer: the recruiter's downloads and balance may have changed.
inline constexpr Event<> PURCHASE_ENDED{"resume_package_purchase_ended"};
}  // namespace ZPResumeEvent

}  // namespace velmora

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

// A package that he wants.
struct RechargeMoneyVO {
  // The orders of each screen that sells packages begin in their own way.
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview[] =
      "ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview_tembrok_0618";
  static constexpr char ZP_BUY_RESUME_PACKAGE_id_zpresumesearchview[] = "zp_buy_resume_package_id_tembrok_0618";

  Money aboutToRechargeMoney = {};  // what the balance lacked when it was offered
  qint64 iniNum = 0;
  QString identifyID = {};
  Money price = {};  // 0 once he has paid

  bool operator==(const RechargeMoneyVO& other) const { return iniNum == other.iniNum; }
};

namespace ZPResumeEvent {
inline constexpr Change<RechargeMoneyVO> PAY_RESUME_PACKAGE_EVENT{"pay_resume_package", "购买简历包"};
// His points and his balance may have changed: also when no answer has come.
inline constexpr Event<> PURCHASE_ENDED{"resume_package_purchase_ended"};
}  // namespace ZPResumeEvent

}  // namespace velmora

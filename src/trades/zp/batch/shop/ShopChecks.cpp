/*
 * Checks the shop form's values one by one and returns the first complaint that applies, with a
 * missing value tested before a malformed one.
 */
#include "zp/batch/shop/ShopChecks.h"

#include <QtCore/QRegularExpression>

#include "zp/company/CompanyPlace.h"
#include "zp/jobs/form/JobChecks.h"

namespace velmora {

QString ShopChecks::ofName(const QString& name) {
  constexpr int SHORTEST = 2, LONGEST = 50;
  // Matches whatever is not an ASCII letter, a digit, an underscore or a character from U+4E00 to
  // U+9FA5. "A_1" passes; "A-1" and "A 1" do not.
  static const QRegularExpression OTHER_SIGN(R"([^A-Za-z0-9_\x{4E00}-\x{9FA5}])");
  if (name.isEmpty()) return "忘记填写店铺名称啦！";
  if (!CompanyPlace::isLineOf(name, SHORTEST, LONGEST)) return "店名请填写2-50个字哦";
  return name.contains(OTHER_SIGN) ? "店名只能填写汉字、字母及数字哦" : "";
}

QString ShopChecks::ofPhone(const QString& phone) {
  if (phone.isEmpty()) return "忘记填写联系电话啦！";
  return isContactPhone(phone) ? "" : "电话格式不对啦。";
}

QString ShopChecks::ofPlace(const ZPWorkAreaVo& place) {
  // The texts must keep the field order of Complaints: no address, wrong length, no business area.
  return CompanyPlace::complaintAbout(place,
                                      {"忘记填写店面地址啦！", "店面地址请填写8-50个字哦", "忘记选择店面地址或商圈啦"});
}

}  // namespace velmora

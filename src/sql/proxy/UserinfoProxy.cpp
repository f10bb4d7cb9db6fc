#include "sql/proxy/UserinfoProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool UserinfoProxy::updata_userinfo(const UserinfoRow& row) {
  return publicTable().write(
      "INSERT OR REPLACE INTO userinfo(account, password, time, isrememberpassword, isinvisiblelogin) "
      "VALUES (?, ?, ?, ?, ?)",
      row.account, row.password, row.time, row.isrememberpassword, row.isinvisiblelogin);
}

QString UserinfoProxy::passwordOf(const QString& account) {
  const auto login = publicTable().row<UserinfoRow>("WHERE account = ?", account);
  return login ? login->password : QString();
}

bool UserinfoProxy::updatePassword(const QString& account, const QString& password) {
  return publicTable().write("UPDATE userinfo SET password = ? WHERE account = ? AND isrememberpassword", password,
                             account);
}

bool UserinfoProxy::updateServerSpelling(const QString& account, const QString& spelling) {
  return publicTable().write("UPDATE userinfo SET reserve3 = ? WHERE ? IN (account, reserve3)", spelling, account);
}

bool UserinfoProxy::updateHasLoginView(const QString& account, bool hasLoginView) {
  return publicTable().write("UPDATE userinfo SET reserve1 = ? WHERE ? IN (account, reserve3)", hasLoginView, account);
}

bool UserinfoProxy::updateChooseIndustry(const QString& account, int industryId) {
  return publicTable().write("UPDATE userinfo SET reserve2 = ? WHERE ? IN (account, reserve3)", industryId, account);
}

std::vector<UserinfoRow> UserinfoProxy::check_userinfo() {
  // Sort by rowid, not by time: each save gives the row the highest rowid, even if the device's clock is wrong.
  return publicTable().rows<UserinfoRow>("ORDER BY rowid DESC");
}

std::shared_ptr<ListOf<BaseIdentityChooseVO>> UserinfoProxy::getIndustryData() {
  return industryData_ ? industryData_ : resetIndustryData();
}

std::shared_ptr<ListOf<BaseIdentityChooseVO>> UserinfoProxy::resetIndustryData() {
  industryData_ = std::make_shared<ListOf<BaseIdentityChooseVO>>();
  for (const auto& [id, text] :
       {std::pair(BaseIdentityChooseType::HOUSE, "我是房产经纪人"), std::pair(BaseIdentityChooseType::ZP, "我是招聘方"),
        std::pair(BaseIdentityChooseType::CAR, "我卖二手车"),
        std::pair(BaseIdentityChooseType::SHENGHUO, "我是生活服务商家"),
        std::pair(BaseIdentityChooseType::OTHER, "其他")})
    industryData_->append(std::make_shared<BaseIdentityChooseVO>(id, text));
  return industryData_;
}

}  // namespace velmora

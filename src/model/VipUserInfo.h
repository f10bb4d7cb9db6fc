#pragma once

#include <QtCore/QProperty>
#include <set>

#include "model/VipBrokerData.h"
#include "model/VipInfo.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The merchant's paid membership. LoginManager fills it at the login. setUserServerInfo() does not set userServerInfos:
// LoginManager sets that member itself, before it calls getVipType().
class VipUserInfo : public AbstractModel {
 public:
  static constexpr int QRN_FATHER_TYPE_NULL = -99;

  int vipType = 0;               // a QrnFatherType, or QRN_FATHER_TYPE_NULL
  bool isHouseVipBroker = true;  // every category of the membership is a house category; also true without a membership
  std::vector<VipInfo> userServerInfos;
  ListOf<VipBrokerData> userServerPostInfo;  // the membership's house categories; a row without `vid` for the rest
  QProperty<bool> isVipBroker;               // the merchant has a membership
  QProperty<qint64> userServerTime;          // when the last membership ends, as a VipInfo::serviceEndTime; never read
  QProperty<QString> userServerBusiness;     // business area of the membership that lasts longest; never read
  int pid = 100301;                          // product id, sent with requests about real-estate listings

  // Returns the company's name or, if there is none, a word that says whether the user is a member. Never empty.
  QString userServerCompany() const;
  void setUserServerCompany(const QString& company) { company_ = company; }
  QString userServerType() const { return isVipBroker ? "Quorin用户" : "普通用户一枚"; }

  // Returns the trade of the memberships in userServerInfos: real estate, life services or cars, the first of these
  // that the merchant has. Returns QRN_FATHER_TYPE_NULL if they have none of them. Also stores the trade in vipType and
  // WorkBenchData and, for a car dealer, fills CarWorkbenchData.
  int getVipType();
  void setUserServerInfo(const std::vector<VipInfo>& infos);

  bool checkSupportUserServer(int cateId) const { return getSupportCate().contains(cateId); }
  bool checkSupportUserQRNServers(int type) const;
  // Returns the first city of the membership of this type (a QRNType); 0 if there is no such membership or city.
  int getUseQRNServersCityId(int type) const;
  // Returns the first city of the membership with this category; -1 if there is no such membership or city.
  int getCityByCate(int cateId) const;
  std::set<int> getSupportCate() const;
  // Returns the categories of getSupportCate(), joined by "|", for the usage reports.
  QString userServerCatesValues() const;

 private:
  // Adds a row for the category if it has none yet. Returns false if it is no house category.
  bool addCategory(const CateInfo& category);
  void addRow(const QString& vid, const QString& title, const QString& showName);

  QProperty<QString> company_;
};

}  // namespace velmora

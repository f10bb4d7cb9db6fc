#pragma once

#include <QtCore/QProperty>
#include <set>

#include "model/VipBrokerData.h"
#include "model/VipInfo.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The user's paid membership. The login fills it in this order: setUserServerInfo(), setUserServerCompany(),
// userServerInfos, getVipType().
class VipUserInfo : public AbstractModel {
 public:
  static constexpr int QRN_FATHER_TYPE_NULL = -99;

  int vipType = 0;               // a QrnFatherType, or QRN_FATHER_TYPE_NULL
  bool isHouseVipBroker = true;  // every category of the membership is a house category
  std::vector<VipInfo> userServerInfos;
  ListOf<VipBrokerData> userServerPostInfo;  // the categories that the user manages
  QProperty<bool> isVipBroker;               // has a membership
  QProperty<qint64> userServerTime;          // when the last membership ends, as the server counts
  QProperty<QString> userServerBusiness;     // the business area of that one
  int pid = 100301;                          // sent with what is done to real-estate listings

  // Never empty: without a company it tells members from others.
  QString userServerCompany() const;
  void setUserServerCompany(const QString& company) { company_ = company; }
  QString userServerType() const { return isVipBroker ? "Quorin用户" : "普通用户一枚"; }

  // Takes the trade from userServerInfos and tells the desks.
  int getVipType();
  void setUserServerInfo(const std::vector<VipInfo>& infos);

  bool checkSupportUserServer(int cateId) const { return getSupportCate().contains(cateId); }
  bool checkSupportUserQRNServers(int type) const;
  // 0 when no membership of that QRNType names a city.
  int getUseQRNServersCityId(int type) const;
  // -1 when no membership with that category names a city.
  int getCityByCate(int cateId) const;
  std::set<int> getSupportCate() const;
  // The same, joined by "|", as the usage reports send it.
  QString userServerCatesValues() const;

 private:
  // Adds the row of a category unless it is there; false when it is no house category.
  bool addCategory(const CateInfo& category);
  void addRow(const QString& vid, const QString& title, const QString& showName);

  QProperty<QString> company_;
};

}  // namespace velmora

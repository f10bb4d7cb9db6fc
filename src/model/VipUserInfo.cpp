#include "model/VipUserInfo.h"

#include "model/CarWorkbenchData.h"
#include "model/WorkBenchData.h"

namespace velmora {

QString VipUserInfo::userServerCompany() const {
  const QString company = company_;
  if (!company.isEmpty()) return company;
  return isVipBroker ? "独立经纪人" : "个人";
}

int VipUserInfo::getVipType() {
  std::set<int> trades;
  for (const VipInfo& info : userServerInfos) {
    trades.insert(info.qrn_father_type);
    if (info.qrn_father_type != QrnFatherType::QRN_FATHER_TYPE_QICHE) continue;
    CarWorkbenchData::getInstance().setCarVipVersion(info.qrn_type);
    CarWorkbenchData::getInstance().getCityAndCate(info);
  }
  vipType = QRN_FATHER_TYPE_NULL;
  for (const int trade : {QrnFatherType::QRN_FATHER_TYPE_FANGCHAN, QrnFatherType::QRN_FATHER_TYPE_SHENGHUO,
                          QrnFatherType::QRN_FATHER_TYPE_QICHE}) {
    if (!trades.contains(trade)) continue;
    vipType = trade;
    break;
  }
  WorkBenchData::getInstance().vipType = vipType;
  return vipType;
}

void VipUserInfo::setUserServerInfo(const std::vector<VipInfo>& infos) {
  userServerPostInfo.clear();
  isHouseVipBroker = true;
  const VipInfo* last = nullptr;
  for (const VipInfo& info : infos) {
    if (info.serviceEndTime > (last ? last->serviceEndTime : 0)) last = &info;
    for (const CateInfo& category : info.cateInfos)
      if (!addCategory(category)) isHouseVipBroker = false;
  }
  if (!infos.empty() && userServerPostInfo.empty()) {
    addRow("", "我的信息", "信息管理");
  } else if (!isHouseVipBroker) {
    addRow("", "其他", "其他");
  }
  isVipBroker = !infos.empty();
  userServerTime = last ? last->serviceEndTime : 0;
  userServerBusiness = last ? last->businessArea : QString();
}

bool VipUserInfo::addCategory(const CateInfo& category) {
  const QString vid = QString::number(category.cateID);
  if (!VipBrokerData::checkVipBrokerHouse(vid)) return false;
  if (vid == VipBrokerData::CLASSIFY_ZZF || vid == VipBrokerData::CLASSIFY_HZF) {
    addRow(VipBrokerData::CLASSIFY_ZF, category.cateName, "租房管理");
  } else {
    addRow(vid, category.cateName, vid == VipBrokerData::CLASSIFY_ESF ? "二手房管理" : category.cateName);
  }
  return true;
}

void VipUserInfo::addRow(const QString& vid, const QString& title, const QString& showName) {
  if (userServerPostInfo.find([&](const VipBrokerData& row) { return row.vid == vid; })) return;
  auto row = std::make_shared<VipBrokerData>();
  row->vid = vid;
  row->title = title;
  row->showName = showName;
  userServerPostInfo.append(row);
}

bool VipUserInfo::checkSupportUserQRNServers(int type) const {
  return type != 0 && std::any_of(userServerInfos.begin(), userServerInfos.end(),
                                  [type](const VipInfo& info) { return info.qrn_type == type; });
}

int VipUserInfo::getUseQRNServersCityId(int type) const {
  for (const VipInfo& info : userServerInfos)
    if (type != 0 && info.qrn_type == type && !info.city_id.empty() && info.city_id.front() != 0)
      return info.city_id.front();
  return 0;
}

int VipUserInfo::getCityByCate(int cateId) const {
  for (const VipInfo& info : userServerInfos)
    for (const CateInfo& category : info.cateInfos)
      if (category.cateID == cateId && !info.city_id.empty()) return info.city_id.front();
  return -1;
}

std::set<int> VipUserInfo::getSupportCate() const {
  std::set<int> all;
  for (const VipInfo& info : userServerInfos)
    for (const CateInfo& category : info.cateInfos) all.insert(category.cateID);
  return all;
}

QString VipUserInfo::userServerCatesValues() const {
  QStringList all;
  for (const int category : getSupportCate()) all.append(QString::number(category));
  return all.join('|');
}

}  // namespace velmora

/*
 * Keeps one shared set of figures in QProperty members, so bindings follow each change. The
 * membership type and its version are set together in setCarVipVersion(), which reset() also uses.
 */
#include "model/CarWorkbenchData.h"

namespace velmora {

CarWorkbenchData& CarWorkbenchData::getInstance() {
  static CarWorkbenchData instance;
  return instance;
}

void CarWorkbenchData::setCarVipVersion(int type) {
  switch (type) {
    case QRNType::QRN_ERSHOUCHE_V21:
    case QRNType::QRN_ERSHOUCHE_HONEST_V21:
      vipVervsion = "2.1";
      break;
    case QRNType::QRN_ERSHOUCHE_V20:
      vipVervsion = "2.0";
      break;
    case QRNType::QRN_ERSHOUCHE_V10:
    case QRNType::QRN_ERSHOUCHE_HONEST_V10:
      vipVervsion = "1.0";
      break;
  }
  // Set after the version, so that observers of the type already find the matching version.
  qrn_type_car = type;
}

void CarWorkbenchData::getCityAndCate(const VipInfo& info) {
  if (!info.cateInfos.empty()) cateID = info.cateInfos.front().cateID;
  if (!info.city_id.empty()) city_id = info.city_id.front();
}

void CarWorkbenchData::reset() {
  // A fresh object supplies the defaults declared in the header, such as category 29 and city 1.
  const CarWorkbenchData first;
  cateID = first.cateID.value();
  city_id = first.city_id.value();
  todayVisitCount = 0;
  money = std::optional<qint64>();
  setCarVipVersion(first.qrn_type_car);
}

}  // namespace velmora

#include "model/VipBrokerData.h"

namespace velmora {

bool VipBrokerData::checkVipBrokerHouse(const QString& vid) {
  static const QStringList house{CLASSIFY_ZZF, CLASSIFY_HZF,  CLASSIFY_ZF,    CLASSIFY_ESF,
                                 CLASSIFY_XZL, CLASSIFY_SPZS, CLASSIFY_CFCKTD};
  return house.contains(vid);
}

QString VipBrokerData::getVipPriceByVid(const QString& price, const QString& vid) {
  const char* unit = vid == CLASSIFY_ZF ? "元" : vid == CLASSIFY_ESF ? "万" : nullptr;
  if (!unit) return {};
  if (price.isEmpty()) return QString("0") + unit;
  bool isNumber = false;
  price.toDouble(&isNumber);
  return isNumber ? price + unit : price;
}

}  // namespace velmora

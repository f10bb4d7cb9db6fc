#pragma once

#include <QtCore/QProperty>
#include <optional>

#include "model/VipInfo.h"

namespace velmora {

// Data that the car dealer's screens share: the dealer's membership, and the figures that several screens show.
struct CarWorkbenchData {
  static CarWorkbenchData& getInstance();

  QProperty<int> cateID{29};
  QProperty<int> city_id{1};
  QProperty<int> qrn_type_car{QRNType::QRN_ERSHOUCHE_V21};
  QProperty<QString> vipVervsion{"2.1"};
  QProperty<int> todayVisitCount;
  // The balance, from which promotions are paid, in fen; nullopt if unknown. The screen of a car post requests it.
  QProperty<std::optional<qint64>> money;

  bool offersPush() const { return vipVervsion.value() != "2.0"; }

  // Stores a QRNType and its version. If the type is no membership for cars, the former version stays.
  void setCarVipVersion(int type);
  // Stores the first category and the first city of the membership, if it has any.
  void getCityAndCate(const VipInfo& info);
  // Restores the values that apply to a merchant without a membership.
  void reset();
};

}  // namespace velmora

#pragma once

#include <QtCore/QProperty>
#include <optional>

#include "model/VipInfo.h"

namespace velmora {

// What the car dealer's screens share: his membership, and the figures that several of them show.
struct CarWorkbenchData {
  static CarWorkbenchData& getInstance();

  QProperty<int> cateID{29};
  QProperty<int> city_id{1};
  QProperty<int> qrn_type_car{QRNType::QRN_ERSHOUCHE_V21};
  QProperty<QString> vipVervsion{"2.1"};
  QProperty<int> todayVisitCount;
  QProperty<std::optional<qint64>> money;  // what he can spend on promotions, in fen; a post's detail asks for it

  bool offersPush() const { return vipVervsion.value() != "2.0"; }

  // Takes a QRNType. One that is no car product keeps the version.
  void setCarVipVersion(int type);
  // The first category and the first city of the membership.
  void getCityAndCate(const VipInfo& info);
  // As for a user without a membership.
  void reset();
};

}  // namespace velmora

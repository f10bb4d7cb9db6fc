#pragma once

#include <QtCore/QString>
#include <vector>

namespace velmora {

// The trades in which a merchant can have a membership.
namespace QrnFatherType {
enum : int {
  QRN_FATHER_TYPE_SHENGHUO = 1,  // life services
  QRN_FATHER_TYPE_ZHAOPIN = 2,   // recruitment
  QRN_FATHER_TYPE_FANGCHAN = 3,  // real estate
  QRN_FATHER_TYPE_CHONGWU = 4,   // pets
  QRN_FATHER_TYPE_QICHE = 5,     // used cars
  QRN_FATHER_TYPE_TIAOZAO = 6,   // second-hand goods
  QRN_FATHER_TYPE_OTHER = 100000,
};
}

// The products that a membership can contain.
namespace QRNType {
enum : int {
  QRN_OTHER = 3,
  QRN_REALHOUSE = 4,
  QRN_FREETAX = 5,
  QRN_PUSH = 6,
  QRN_ERSHOUCHE_V10 = 7,
  QRN_ERSHOUCHE_V20 = 8,
  QRN_ERSHOUCHE_V21 = 9,
  QRN_ERSHOUCHE_HONEST_V10 = 10,
  QRN_ERSHOUCHE_HONEST_V21 = 11,
};
}

struct CateInfo {
  int cateID = 0;
  QString cateName;
};

// One membership of the user.
struct VipInfo {
  qint64 serviceEndTime = 0;  // in the server's time unit; used only to find the membership that ends last
  QString businessArea;
  std::vector<CateInfo> cateInfos;
  std::vector<int> city_id;
  int qrn_type = 0;
  int qrn_father_type = 0;
};

// A city, district or zone.
struct DispLocal {
  int displocal_id = 0;
  QString displocal_name;
};

}  // namespace velmora

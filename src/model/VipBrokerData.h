#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// One category that a member manages, with the counts that the real-estate desk shows.
struct VipBrokerData : Item {
  static constexpr char CLASSIFY_ZZF[] = "8";      // rent, whole homes
  static constexpr char CLASSIFY_HZF[] = "10";     // rent, shared homes
  static constexpr char CLASSIFY_ZF[] = "8|10";    // the two together
  static constexpr char CLASSIFY_ESF[] = "12";     // second-hand homes
  static constexpr char CLASSIFY_XZL[] = "13";     // offices
  static constexpr char CLASSIFY_SPZS[] = "14";    // shops
  static constexpr char CLASSIFY_CFCKTD[] = "15";  // plants, storehouses and land

  // One category, CLASSIFY_ZF, or empty for the plain list of posts.
  QString vid;
  QString title;
  QString showName;  // on the desk's button

  // "--" while there is no answer.
  QString hasRefresh = "--";
  QString hasRecommend = "--";
  QString hasBidding = "--";
  QString hasRealHouse = "--";
  QString hasTaxFree = "--";

  // The one category that the bidding and tax-free services take.
  QString vidAbb() const { return vid.indexOf('|') > 0 ? vid.left(1) : vid; }

  static bool checkVipBrokerHouse(const QString& vid);
  // The price with its unit, for CLASSIFY_ZF and CLASSIFY_ESF; a text that is no number stays as it is.
  static QString getVipPriceByVid(const QString& price, const QString& vid);
};

}  // namespace velmora

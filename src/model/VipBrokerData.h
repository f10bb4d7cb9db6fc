#pragma once

#include "runtime/ItemList.h"

namespace velmora {

// One category of posts, such as homes for rent.
struct VipBrokerData : Item {
  static constexpr char CLASSIFY_ZZF[] = "8";      // rent, whole homes
  static constexpr char CLASSIFY_HZF[] = "10";     // rent, shared homes
  static constexpr char CLASSIFY_ZF[] = "8|10";    // both kinds of rent
  static constexpr char CLASSIFY_ESF[] = "12";     // second-hand homes
  static constexpr char CLASSIFY_XZL[] = "13";     // offices
  static constexpr char CLASSIFY_SPZS[] = "14";    // shops
  static constexpr char CLASSIFY_CFCKTD[] = "15";  // factories, storehouses and land

  // One of the categories above; empty for the list of ordinary posts.
  QString vid;
  QString title;
  QString showName;  // caption of the category's row on the desk (first tab), and beginning of its list's title

  // Numbers for the category of homes for rent, "--" if unknown: used refreshes, pushed listings, bids, and listings
  // marked as genuine ("诚信房源"). No screen shows them yet, and hasTaxFree is never set.
  QString hasRefresh = "--";
  QString hasRecommend = "--";
  QString hasBidding = "--";
  QString hasRealHouse = "--";
  QString hasTaxFree = "--";

  // Returns a single category, as the bidding service needs it: for "8|10" (CLASSIFY_ZF) only "8".
  QString vidAbb() const { return vid.indexOf('|') > 0 ? vid.left(1) : vid; }

  static bool checkVipBrokerHouse(const QString& vid);
  // Returns the price with its unit: "元" for rent (CLASSIFY_ZF), "万" for second-hand homes (CLASSIFY_ESF). An empty
  // price becomes 0, and a text that is no number stays as it is. Returns an empty text for all other categories.
  static QString getVipPriceByVid(const QString& price, const QString& vid);
};

}  // namespace velmora

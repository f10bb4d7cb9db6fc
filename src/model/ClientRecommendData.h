#pragma once

#include "model/PullDropListDataItem.h"

namespace velmora {

// One customer that the server recommended, as it is stored.
struct ClientRecommendData {
  qint64 time = 0;        // time of arrival, milliseconds since 1970; identifies the stored row
  qint64 deadTime = 0;    // how long the recommendation is valid, in the server's own unit; only stored, not used
  QString recommendData;  // XML with uid, uName, catentryName, regionName, localName, price and more
  int isPush = 0;         // 1 once the merchant has sent a listing to that customer
};

// One recommended customer, for screens that nothing opens yet. The list that the merchant sees has ZNTJListData.
struct ClientRecommendListData : Item {
  QString uid;
  qint64 time = 0;  // time of arrival, milliseconds since the epoch
  QString timeStr;
  QString showName;
  QString catentryName;
  QString catentryId;
  QString businessArea;
  int isPush = 0;

  const QString& price() const { return price_; }
  // "面议" means "negotiable".
  void setPrice(const QString& price) { price_ = price.contains("元") ? price : "面议"; }

 private:
  QString price_;
};

// One listing that can be recommended to a customer.
struct IntegrityHouseListData : PullDropListDataItem {
  QString id;
  QString title;
  QString image;
  QString url;
  QString timeStr;
  QString business;
  QString price;
};

// The listings that can be recommended, in the form in which they are stored.
struct IntegrityHouseData {
  QString houseList;
  qint64 time = 0;  // milliseconds since the epoch; not used, since the app stores no such record yet
};

}  // namespace velmora

#pragma once

#include "model/PullDropListDataItem.h"

namespace velmora {

// One customer that the server recommended, as it is stored.
struct ClientRecommendData {
  qint64 time = 0;        // of its arrival, milliseconds since the epoch
  qint64 deadTime = 0;    // how long it holds, as the server sent it
  QString recommendData;  // XML with uid, uName, catentryName, regionName, localName, price and more
  int isPush = 0;         // 1 once the user has sent listings to that customer
};

// One row of the list of recommended customers.
struct ClientRecommendListData : Item {
  QString uid;
  qint64 time = 0;  // milliseconds since the epoch
  QString timeStr;
  QString showName;
  QString catentryName;
  QString catentryId;
  QString businessArea;
  int isPush = 0;

  const QString& price() const { return price_; }
  // A price without its unit is not shown as one.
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

// Such listings as they are stored.
struct IntegrityHouseData {
  QString houseList;
  qint64 time = 0;  // milliseconds since the epoch
};

}  // namespace velmora

#pragma once

#include <QtCore/QString>

#include "model/EditableItem.h"

namespace velmora {

// A customer whom the site recommended to the broker. He can be answered with a listing for a short while.
struct ZNTJListData : EditableItem {
  enum State { OPEN, RECOMMENDED, EXPIRED };

  QString uid;
  QString showName;
  bool isOnline = false;
  qint64 time = 0;  // when he came, in milliseconds since 1970: the key of his row
  QString catentryId, catentryName;
  QString regionName, localName, communityName;
  QString price;
  bool isPush = false;      // he was sent a listing
  bool isHouseVip = false;  // the broker is told the community

  QString businessArea() const { return regionName + " - " + localName + " - " + communityName; }
  QString wish() const { return businessArea() + " " + price; }
  // These two hold for now.
  State state() const;
  QString timeLeft() const;  // "8分钟", and towards the end "20秒"
};

}  // namespace velmora

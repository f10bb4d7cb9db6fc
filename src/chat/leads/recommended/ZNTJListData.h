#pragma once

#include <QtCore/QString>

#include "model/EditableItem.h"

namespace velmora {

// A customer whom the site has recommended to the broker. The broker can answer with a listing for a short time only.
struct ZNTJListData : EditableItem {
  enum State { OPEN, RECOMMENDED, EXPIRED };

  QString uid;
  QString showName;
  bool isOnline = false;
  qint64 time = 0;  // when the recommendation arrived, in ms since 1970; the key of its row
  QString catentryId, catentryName;
  QString regionName, localName, communityName;
  QString price;
  bool isPush = false;  // whether the broker has sent the customer a listing
  // Whether the row shows the wanted community instead of the wanted business area. False only if the broker's
  // membership includes other categories than houses. So, despite its name, it is true without a membership.
  bool isHouseVip = false;

  QString businessArea() const { return regionName + " - " + localName + " - " + communityName; }
  QString wish() const { return businessArea() + " " + price; }
  // state() and timeLeft() depend on the current time.
  State state() const;
  QString timeLeft() const;  // such as "8分钟", or "20秒" in the last half minute
};

}  // namespace velmora

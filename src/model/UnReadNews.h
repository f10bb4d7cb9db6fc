#pragma once

#include <QtCore/QProperty>

namespace velmora {

// The numbers of unread messages, by kind.
struct UnReadNews {
  static UnReadNews& getInstance();

  QProperty<int> msgNewsNum;            // chat messages, also those of strangers
  QProperty<int> systemNewsNum;         // system messages, including notices of customers' comments on a shop
  QProperty<int> footPrintNewsNum;      // visitors of the merchant's posts
  QProperty<int> recommendNewsNum;      // recommended customers, who look for a house; only brokers get them
  QProperty<int> userRecommendNewsNum;  // selected customers, whose messages the site has passed on to the merchant
  QProperty<int> velmoraTeamNewsNum;

  // Returns the sum of the counters above. A property binding that calls it is updated whenever a counter changes.
  int notificationNum() const {
    return msgNewsNum + systemNewsNum + footPrintNewsNum + recommendNewsNum + userRecommendNewsNum + velmoraTeamNewsNum;
  }

  // Today's visits and recommended customers; -1 if the request for them has failed. The first tab of members in real
  // estate loads totals of its own, and sets these two numbers to 0 when it has them. From then on, these two count
  // only what comes after that, and the tab adds them to its totals.
  QProperty<int> baseDeskPrintNum;
  QProperty<int> baseDeskRecommendNum;
};

}  // namespace velmora

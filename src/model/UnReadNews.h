#pragma once

#include <QtCore/QProperty>

namespace velmora {

// How much of each kind is unread. A counter that was lowered by more than it held is negative: show that as 0.
struct UnReadNews {
  static UnReadNews& getInstance();

  QProperty<int> msgNewsNum;            // chat messages of contacts
  QProperty<int> systemNewsNum;         // system messages, and résumés for the recruiter
  QProperty<int> footPrintNewsNum;      // visitor footprints
  QProperty<int> recommendNewsNum;      // recommended customers
  QProperty<int> userRecommendNewsNum;  // selected customers
  QProperty<int> velmoraTeamNewsNum;    // messages of the product's team

  // The sum of those above. In a binding it follows each of them.
  int notificationNum() const {
    return msgNewsNum + systemNewsNum + footPrintNewsNum + recommendNewsNum + userRecommendNewsNum + velmoraTeamNewsNum;
  }

  // What the general desk shows; -1 when the last query failed.
  QProperty<int> baseDeskPrintNum;
  QProperty<int> baseDeskRecommendNum;
};

}  // namespace velmora

#pragma once

#include "house/checkin/CheckIn.h"
#include "screens/Screen.h"

namespace velmora {

// One community: how the broker stands there, and the ranking of all who check in. The record is the one that the
// check-in screen lists.
class BrokerRankView : public Screen {
 public:
  explicit BrokerRankView(const CommunityPtr& community);

 private:
  void loadRanking();
  void showCommunity();
  void showNotice(const QString& text);
  void checkIn();

  const CommunityPtr community_;
  std::shared_ptr<VGroup> brokerStation, listGroup;
  bool hasRanking_ = false;
};

}  // namespace velmora

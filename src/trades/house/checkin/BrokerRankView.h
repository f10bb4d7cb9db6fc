#pragma once

#include "house/checkin/CheckIn.h"
#include "screens/Screen.h"

namespace velmora {

// The ranking of the brokers who check in at one community, with the broker's own rank above it. `community` is the
// record that the check-in screen lists: this screen writes the new rank into it, so that both show the same.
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

#pragma once

#include "house/checkin/CheckIn.h"

namespace velmora {

// What the check-in screens ask of the "sign" service. The rules are the server's: what is near, how many check-ins a
// day has, and when a streak breaks.
class BrokerRegistrationModel : public AbstractLogicModel {
 public:
  std::shared_ptr<CheckInCalls> checkInCalls;

  BrokerRegistrationModel();

 private:
  void loadState(const Reply<GetStateResp>& answer);
  void loadRecent(const Reply<Nothing>& answer);
  void loadNearby(const Reply<Nothing>& answer);
  void loadHistory(const PageQuery<>& page, const Reply<Page<PastCheckIn>>& answer);

  BrokerRegistrationManager& known_ = BrokerRegistrationManager::getInstance();
  LineCalls line_, state_;
};

}  // namespace velmora

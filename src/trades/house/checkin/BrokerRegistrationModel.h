#pragma once

#include "house/checkin/CheckIn.h"

namespace velmora {

// Requests the data that the check-in screens show, such as the communities nearby.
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

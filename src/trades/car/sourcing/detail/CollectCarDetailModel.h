#pragma once

#include "car/sourcing/SourcingModel.h"
#include "car/sourcing/detail/OfferedCar.h"
#include "contacts/FriendTempInfoManager.h"

namespace velmora {

namespace CollectCarEvent {
inline constexpr ReadRequest<QString, OfferedCar> GET_COLLECT_CAR_DETAIL_INFO{"get_collect_car_detail_info"};
// Returns the seller with this uid as a contact, as a chat needs it. An unknown seller is added to the strangers.
inline constexpr Request<QString, std::shared_ptr<Friend>> GET_FRIEND{"get_friend"};
}  // namespace CollectCarEvent

// Reads a car, and the contact of its seller.
class CollectCarDetailModel : public SourcingModel {
 public:
  CollectCarDetailModel();

  std::shared_ptr<FriendTempInfoManager> friendTempInfo;

 private:
  void getDetailInfo(const QString& infoid, const Answer<OfferedCar>& answer);
};

}  // namespace velmora

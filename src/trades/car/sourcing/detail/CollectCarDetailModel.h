#pragma once

#include "car/sourcing/SourcingModel.h"
#include "car/sourcing/detail/OfferedCar.h"
#include "contacts/FriendTempInfoManager.h"

namespace velmora {

namespace CollectCarEvent {
inline constexpr ReadRequest<QString, OfferedCar> GET_COLLECT_CAR_DETAIL_INFO{"get_collect_car_detail_info"};
// The seller with that uid as a contact, which a chat needs. One who is none joins the strangers.
inline constexpr Request<QString, std::shared_ptr<Friend>> GET_FRIEND{"get_friend"};
}  // namespace CollectCarEvent

// One car, and its seller.
class CollectCarDetailModel : public SourcingModel {
 public:
  CollectCarDetailModel();

  std::shared_ptr<FriendTempInfoManager> friendTempInfo;

 private:
  void getDetailInfo(const QString& infoid, const Answer<OfferedCar>& answer);
};

}  // namespace velmora

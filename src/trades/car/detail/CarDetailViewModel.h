#pragma once

#include "car/posts/CarIMSocketManager.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// What the detail asks about the post with this id.
namespace CarDetailEvent {
inline constexpr ReadRequest<QString, ClickPromotionStatus> QUERY_JINGZHUN_STATES{"query_jingzhun_states"};
inline constexpr ReadRequest<QString, QString> GET_PICTURE{"get_car_picture"};
// These are no reads, or a screen that is back in front would go on to what follows them.
inline constexpr Request<QString, ClickPromotionStatus> JINGZHUN_INFO_EVENT{"jingzhun_info_event"};
inline constexpr Request<QString, quint32> GET_FREE_REFRESH_COUNT{"get_free_refresh_count"};
inline constexpr ReadRequest<Nothing, Nothing> LOAD_MONEY{"loadMoney"};  // into CarWorkbenchData
}  // namespace CarDetailEvent

class CarDetailViewModel : public AbstractHandleModel {
 public:
  CarDetailViewModel();

  std::shared_ptr<CarIMSocketManager> carIMSocketManager;

 private:
  void loadMoney(const Reply<Nothing>& reply);

  RelayCalls relay_;
  WebCalls web_;
};

}  // namespace velmora

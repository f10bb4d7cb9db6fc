#pragma once

#include "car/posts/CarIMSocketManager.h"
#include "services/calls/RelayCalls.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Requests of the detail screen. The QString with which they are sent is the post's id.
namespace CarDetailEvent {
inline constexpr ReadRequest<QString, ClickPromotionStatus> QUERY_JINGZHUN_STATES{"query_jingzhun_states"};
inline constexpr ReadRequest<QString, QString> GET_PICTURE{"get_car_picture"};
// The answers to these two open a screen or a question. They are no ReadRequests, because the app can repeat such a
// request when the dealer returns to the detail screen: something would then open without a tap.
inline constexpr Request<QString, ClickPromotionStatus> JINGZHUN_INFO_EVENT{"jingzhun_info_event"};
inline constexpr Request<QString, quint32> GET_FREE_REFRESH_COUNT{"get_free_refresh_count"};
inline constexpr ReadRequest<Nothing, Nothing> LOAD_MONEY{"loadMoney"};  // stores the balance in CarWorkbenchData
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

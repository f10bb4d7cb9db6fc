#pragma once

#include <QtCore/QString>
#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct RechargeInfoVO;

// What the merchant is to pay into his account. The result comes with IMEvent::RECHARGE_RESULT_CALLBACK.
struct RechargeOrder {
  qint64 fen = 0;
  QString orderId;     // the result carries it back
  QString merId = {};  // the business line; none for pinning

  bool operator==(const RechargeOrder&) const = default;
};

namespace BusinessPayEvent {
inline constexpr Event<RechargeOrder> SHOW_RECHARGE{"show_recharge"};
}

namespace IMEvent {
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_RESULT_CALLBACK{"recharge_result_callback"};
}  // namespace IMEvent

}  // namespace velmora

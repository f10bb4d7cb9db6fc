#pragma once

#include <QtCore/QString>
#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct RechargeInfoVO;

// An amount that the merchant is asked to pay into their account. IMEvent::RECHARGE_RESULT_CALLBACK tells the result.
struct RechargeOrder {
  qint64 fen = 0;
  QString orderId;     // identifies the payment; its result has the same id
  QString merId = {};  // the line of business, such as "1104" for recruitment; empty for pinning a post

  bool operator==(const RechargeOrder&) const = default;
};

namespace BusinessPayEvent {
inline constexpr Event<RechargeOrder> SHOW_RECHARGE{"show_recharge"};
}

namespace IMEvent {
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_RESULT_CALLBACK{"recharge_result_callback"};
}  // namespace IMEvent

}  // namespace velmora

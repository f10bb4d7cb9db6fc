#pragma once

#include <QtCore/QString>

#include "mvc/Event.h"

namespace velmora {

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

}  // namespace velmora

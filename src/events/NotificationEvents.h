#pragma once

#include "mvc/Event.h"

namespace velmora {

// The device's notifications.
namespace IMEvent {
// Kind of notification, flag (true).
inline constexpr Event<int, std::optional<bool>> CANCEL_NOTIFICATION{"cancel_notification"};
// Origin, kind of message.
inline constexpr Event<QString, QString> MIPUSH_CLICK{"mipush_click"};
}  // namespace IMEvent

}  // namespace velmora

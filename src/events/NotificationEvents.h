#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events about the device's notifications.
namespace IMEvent {
// Removes the app's notification: at once if the second value is false, else after five seconds, unless a new one was
// shown meanwhile. The first value is the kind of notification, which is only logged.
inline constexpr Event<int, std::optional<bool>> CANCEL_NOTIFICATION{"cancel_notification"};
// Sent when the merchant has tapped on a push notification. If they are not logged in yet, it is sent after the login.
// Carries the notification's origin and the type of its message. A new type must be added to MipushReceiveModel:
// unknown types are sent as "default".
inline constexpr Event<QString, QString> MIPUSH_CLICK{"mipush_click"};
}  // namespace IMEvent

}  // namespace velmora

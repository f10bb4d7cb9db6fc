#pragma once

#include <QtCore/QJsonObject>
#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct ChatViewInfo;
struct FeaturesVO;
class Friend;
struct MsgItem;
struct RechargeInfoVO;

// Events between the chat and the other features.

namespace IMEvent {
// Adds a contact to the merchant's list on this device, not at the server. Carries the contact, and a flag that has no
// effect.
inline constexpr Event<std::shared_ptr<Friend>, std::optional<bool>> ADD_FRIEND{"add_friend"};
// Marks the messages of a contact as read, for example when their chat is opened.
inline constexpr Event<std::shared_ptr<Friend>> READ_MESSAGE{"read_message"};
// Opens the image assistant, which sends pictures to the merchant's computer. The value has no effect.
inline constexpr Event<std::optional<int>> ENTER_IMAGEASSISTANT_VIEW{"enter_imageassistant_view"};
}  // namespace IMEvent

namespace ChatEvent {
using IMEvent::READ_MESSAGE;
// Opens the chat window.
inline constexpr Event<std::shared_ptr<ChatViewInfo>> SHOW_VIEW{"chat_show_view"};
// Adds a message to the partner's chat window, if it is open. Does not store the message. Carries the partner, the
// message and the message's id.
inline constexpr Event<std::shared_ptr<Friend>, std::shared_ptr<MsgItem>, QString> SHOW_MESSAGE{"show_message"};
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_MESSAGE_REVICE{"recharge_message_revice"};
// Opens the page that introduces the feature.
inline constexpr Event<std::shared_ptr<FeaturesVO>> SHOW_FEATRUES_DETAIL_EVENT{"show_features_detail_event"};
}  // namespace ChatEvent

namespace VelmoraTeamEvent {
// Carries a notice from the product's team, in the server's JSON.
inline constexpr Event<QJsonObject> ADD_VELMORATEAM_MSG{"add_velmorateam_msg"};
}  // namespace VelmoraTeamEvent

}  // namespace velmora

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

// What the chat and the other features tell each other over the bus.

namespace IMEvent {
// The new contact, flag.
inline constexpr Event<std::shared_ptr<Friend>, std::optional<bool>> ADD_FRIEND{"add_friend"};
// Whose messages were read.
inline constexpr Event<std::shared_ptr<Friend>> READ_MESSAGE{"read_message"};
// Where it was opened.
inline constexpr Event<std::optional<int>> ENTER_IMAGEASSISTANT_VIEW{"enter_imageassistant_view"};
}  // namespace IMEvent

namespace ChatEvent {
using IMEvent::READ_MESSAGE;
// Opens the chat window.
inline constexpr Event<std::shared_ptr<ChatViewInfo>> SHOW_VIEW{"chat_show_view"};
// Partner, message, its id: for the open window of that partner.
inline constexpr Event<std::shared_ptr<Friend>, std::shared_ptr<MsgItem>, QString> SHOW_MESSAGE{"show_message"};
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_MESSAGE_REVICE{"recharge_message_revice"};
// Opens the page that introduces this feature.
inline constexpr Event<std::shared_ptr<FeaturesVO>> SHOW_FEATRUES_DETAIL_EVENT{"show_features_detail_event"};
}  // namespace ChatEvent

namespace VelmoraTeamEvent {
// A notice of the product's team, as the server wrote it.
inline constexpr Event<QJsonObject> ADD_VELMORATEAM_MSG{"add_velmorateam_msg"};
}  // namespace VelmoraTeamEvent

}  // namespace velmora

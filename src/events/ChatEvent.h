#pragma once

#include "events/IMEvent.h"

namespace velmora {

struct ChatViewInfo;
struct FeaturesVO;
struct MsgItem;

// What the chat and the other features tell each other over the bus.
namespace ChatEvent {

// Opens the chat window.
inline constexpr Event<std::shared_ptr<ChatViewInfo>> SHOW_VIEW{"chat_show_view"};
// Partner, message, its id: for the open window of that partner.
inline constexpr Event<std::shared_ptr<Friend>, std::shared_ptr<MsgItem>, QString> SHOW_MESSAGE{"show_message"};
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_MESSAGE_REVICE{"recharge_message_revice"};
// Opens the page that introduces this feature.
inline constexpr Event<std::shared_ptr<FeaturesVO>> SHOW_FEATRUES_DETAIL_EVENT{"show_features_detail_event"};
using IMEvent::MSG_LINK_CLICK;
using IMEvent::READ_MESSAGE;
using IMEvent::START_LISTENER_AND_CHECK_DATA;

}  // namespace ChatEvent

}  // namespace velmora

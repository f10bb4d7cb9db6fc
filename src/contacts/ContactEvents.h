#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

class Friend;
struct RecommendState;

// Events that the module "contacts" sends to other modules. Some of those send them, too: the login, for example, sends
// USER_STATUS_CHANGE.

namespace IMEvent {
inline constexpr Event<> SHOW_SYSTEM_MESSAGE_TAB{"show_system_message_tab"};
inline constexpr Event<std::shared_ptr<Friend>> SHOW_CHAT_VIEW{"show_chat_view"};
// Sent when a notice of the IM server cannot be stored (see NoticeKeeper). The chat then stops fetching messages for a
// while: the next request would make the server delete its copy of the notice.
inline constexpr Event<> NOTICE_NOT_STORED{"notice_not_stored"};
inline constexpr Event<std::shared_ptr<RecommendState>> RECOMMEND_INFO_UPDATE_COMPLETE{
    "RECOMMEND_INFO_UPDATE_COMPLETE"};
// Carries a SkipSubType.
inline constexpr Event<int> SHOW_COMMOM_TYPE{"show_commom_type"};
// Carries a UserInfo::Presence.
inline constexpr Event<int> USER_STATUS_CHANGE{"user_status_change"};
}  // namespace IMEvent

namespace ChatListEvent {
inline constexpr Event<> SHOW_YONGHUTUIJIAN_LIST_VIEW{"show_yongHuTuiJian_list_view"};
}  // namespace ChatListEvent

}  // namespace velmora

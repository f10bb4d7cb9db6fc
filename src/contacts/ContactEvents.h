#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

class Friend;
struct RecommendState;

// What the contacts and their notifications tell the modules above.

namespace IMEvent {
inline constexpr Event<> SHOW_SYSTEM_MESSAGE_TAB{"show_system_message_tab"};
// The chat partner.
inline constexpr Event<std::shared_ptr<Friend>> SHOW_CHAT_VIEW{"show_chat_view"};
// A notice of the IM server has just come and cannot be stored (see NoticeKeeper). The server is then given no receipt
// for the page that it came with, and offers that page again later.
inline constexpr Event<> NOTICE_NOT_STORED{"notice_not_stored"};
inline constexpr Event<std::shared_ptr<RecommendState>> RECOMMEND_INFO_UPDATE_COMPLETE{
    "RECOMMEND_INFO_UPDATE_COMPLETE"};
// A SkipSubType.
inline constexpr Event<int> SHOW_COMMOM_TYPE{"show_commom_type"};
// A UserInfo::Presence.
inline constexpr Event<int> USER_STATUS_CHANGE{"user_status_change"};
}  // namespace IMEvent

namespace ChatListEvent {
inline constexpr Event<> SHOW_YONGHUTUIJIAN_LIST_VIEW{"show_yongHuTuiJian_list_view"};
}  // namespace ChatListEvent

}  // namespace velmora

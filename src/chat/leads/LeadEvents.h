#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct ClientRecommendListData;
struct ZNTJListData;

// Events for the lists of visitors, recommended customers and selected customers.

namespace ChatListEvent {
inline constexpr Event<> UPDATA_ZUJI_LIST_BY_CHAT_WINDOW{"updata_zuji_list_by_window"};
inline constexpr Event<std::shared_ptr<ZNTJListData>> SHOW_ZHINENGTUIJIAN_DETAILS_VIEW{
    "show_zhiNengTuiJian_details_view"};
inline constexpr Event<> REFRESH_ZNTJ_LIST{"refresh_zntj_list"};
inline constexpr Event<> UPDATA_ZHINENGTUIJIAN{"updata_zhinengtuijian"};
inline constexpr Event<> REFRESH_YHTJ_LIST{"refresh_yhtj_list"};
}  // namespace ChatListEvent

namespace IMEvent {
inline constexpr Event<std::shared_ptr<ClientRecommendListData>> SHOW_INTEGRITY_HOUSE_VIEW{"show_integrity_house_view"};
inline constexpr Event<> RECOMMEND_SETTING_SUCCESS{"recommend_setting_success"};
}  // namespace IMEvent

}  // namespace velmora

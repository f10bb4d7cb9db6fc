#pragma once

#include "mvc/Event.h"

namespace velmora {

// What the message hub and the screens around it tell each other over the bus.
namespace ChatListEvent {

inline constexpr Event<> SHOW_CHAT_LIST_VIEW{"show_chat_list_view"};
inline constexpr Event<> SHOW_FANGKEZUJI_LIST_VIEW{"show_fangKeZuJi_list_view"};
inline constexpr Event<> SHOW_ZHINENGTUIJIAN_LIST_VIEW{"show_zhiNengTuiJian_list_view"};
inline constexpr Event<> SHOW_YONGHUTUIJIAN_LIST_VIEW{"show_yongHuTuiJian_list_view"};

}  // namespace ChatListEvent

}  // namespace velmora

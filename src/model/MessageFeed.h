#pragma once

#include "model/Chat.h"
#include "mvc/Request.h"

namespace velmora {

// A feed of the message hub, for every list that shows its row: its sign, and what a tap asks of the hub.
struct MessageFeed {
  int type;
  const char* icon;
  const Request<>& open;

  // Null for a row that is no feed.
  static const MessageFeed* of(int type);
  // The sign of a chat for such a row.
  static const char* iconOf(int type);
};

namespace ChatListEvent {
inline constexpr Request<> TO_VELMORATUANDUI{"to_velmoraTuanDui"};
inline constexpr Request<> TO_SYSTEM_MESSAGE{"to_system_message"};
inline constexpr Request<> TO_FANGKEZUJI{"to_fangKeZuJi"};
inline constexpr Request<> TO_ZHINENGTUIJIAN{"to_zhiNengTuiJian"};
inline constexpr Request<> TO_YONGHUTUIJIAN{"to_yongHuTuiJian"};
}  // namespace ChatListEvent

}  // namespace velmora

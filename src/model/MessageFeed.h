#pragma once

#include "model/Chat.h"
#include "mvc/Request.h"

namespace velmora {

// A row in the list of recent messages that is not a chat, such as the system messages. A tap on the row sends the
// request `open`.
struct MessageFeed {
  int type;
  const char* icon;
  const Request<>& open;

  // Returns the feed of a RecentMessageType; null if the type is no feed.
  static const MessageFeed* of(int type);
  // Returns the icon of the feed; for all other types it is the icon of a chat.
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

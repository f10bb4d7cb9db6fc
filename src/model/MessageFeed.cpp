/*
 * Maps a message type to its feed through one fixed table, which supplies both the row's icon and
 * the request that a tap sends.
 */
#include "model/MessageFeed.h"

namespace velmora {

const MessageFeed* MessageFeed::of(int type) {
  using namespace RecentMessageType;
  // The table is static because of() returns pointers into it. They stay valid while the program
  // runs, and callers must not delete them.
  static constexpr MessageFeed FEEDS[] = {
      {RECENT_MESSAGE_VELMORATUANDUI, "resource3_0/zp/velmora.png", ChatListEvent::TO_VELMORATUANDUI},
      {RECENT_MESSAGE_SYSTEMMESSAGE, "resource3_0/zp/system.png", ChatListEvent::TO_SYSTEM_MESSAGE},
      {RECENT_MESSAGE_FANGKEZUJI, "resource3_0/zp/footprints.png", ChatListEvent::TO_FANGKEZUJI},
      {RECENT_MESSAGE_ZHINENGTUIJIAN, "resource3_0/zp/recommend.png", ChatListEvent::TO_ZHINENGTUIJIAN},
      {RECENT_MESSAGE_YONGHUTUIJIAN, "resource3_0/zp/userRecommend.png", ChatListEvent::TO_YONGHUTUIJIAN}};
  const MessageFeed* const feed = std::ranges::find(FEEDS, type, &MessageFeed::type);
  return feed == std::end(FEEDS) ? nullptr : feed;
}

const char* MessageFeed::iconOf(int type) {
  const MessageFeed* const feed = of(type);
  // A type outside the table gives a null feed, so the check must come before the icon is read.
  return feed ? feed->icon : "resource3_0/zp/chat.png";
}

}  // namespace velmora

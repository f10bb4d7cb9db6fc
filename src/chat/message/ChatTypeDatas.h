#pragma once

namespace velmora {

// The types of messages. A request to send a message has a CHAT_TYPE, the message itself has a BELL_TYPE.
namespace ChatTypeDatas {

inline constexpr char CHAT_TYPE_COMMON[] = "common";
inline constexpr char CHAT_TYPE_IMAGE[] = "image";
inline constexpr char CHAT_TYPE_AUDIO[] = "audio";  // SEND_MESSAGE sends nothing for it: ChatVoice sends voices
inline constexpr char CHAT_TYPE_POSTS_FANGCHAN[] = "posts_fangchan";
inline constexpr char CHAT_TYPE_POSTS_ZHAOPIN[] = "posts_zhaopin";
inline constexpr char CHAT_TYPE_POSTS_ERSHOUCHE[] = "posts_ershouche";
inline constexpr char CHAT_TYPE_POSTS_OTHER[] = "posts_other";

inline constexpr char BELL_TYPE_COMMON[] = "0";  // a message without a card
inline constexpr char BELL_TYPE_FANGCHAN[] = "1";
inline constexpr char BELL_TYPE_ZHAOPIN[] = "2";
inline constexpr char BELL_TYPE_ERSHOUCHE[] = "3";
inline constexpr char BELL_TYPE_OTHER[] = "4";
inline constexpr char BELL_TYPE_FKZJ[] = "20";
inline constexpr char BELL_TYPE_YHTJ[] = "21";
inline constexpr char BELL_TYPE_ZNTJ[] = "22";
inline constexpr char BELL_TYPE_FCDJJ[] = "23";
inline constexpr char BELL_TYPE_TIP[] = "100";  // a line that the chat window adds, neither stored nor sent

}  // namespace ChatTypeDatas

}  // namespace velmora

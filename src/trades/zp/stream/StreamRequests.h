#pragma once

#include "model/Chat.h"
#include "mvc/Request.h"
#include "zp/ZPEvents.h"

namespace velmora {

// Types of the rows that only the message stream has. The stream also shows the chats and message feeds of the message
// hub, whose rows have a RecentMessageType.
namespace ZPMessageType {
enum : int { ZP_MESSAGE = 6, JOB_BUTTON = 101, RE_GET_LIST_BUTTON = 102 };
// Sub-types of ZP_MESSAGE. The first two are offers to the recruiter, the others are cards. The sub-type of a card is
// ZPResumeVo::type plus 1, because these types start at 1. Cards with a type above 5 have the last sub-type, too.
enum : int {
  SUBTYPE_TALENTED_PERSON = 0,
  SUBTYPE_PRIVILEGE = 1,
  SUBTYPE_DOWNLOAD = 2,
  SUBTYPE_APPLY = 3,
  SUBTYPE_CONSIGN = 4,
  SUBTYPE_CHECK_PHONE_WITH_PHONE = 5,
  SUBTYPE_CHECK_PHONE_NO_PHONE = 6,
};
}  // namespace ZPMessageType

using StreamEntry = std::shared_ptr<RecentMessageListVo>;
using StreamEntries = std::vector<StreamEntry>;

// The login reward: a series of days. Each day on which the recruiter logs in brings money for résumé downloads.
struct FreeResumeVo {
  QList<quint32> loginDays;  // for each day, 1 if the recruiter logged in and got the reward
  QList<quint32> moneyArr;   // the reward of each day, in yuan
  int currentDay = 0;        // today's place in the series; the first day is 1
};

namespace ZPMessageEvent {

// Fetch cards from the server, and store them:
// - INIT_RESUME_LIST_DATA fetches the cards that are newer than those fetched before.
// - INIT_ALL_RESUME_LIST_DATA fetches the newest cards, also known ones. They replace the stored cards.
// - RE_GET_RESUME_LIST_DATA repeats INIT_RESUME_LIST_DATA after a failure. It also sends "cache=1", which presumably
//   lets the server answer from its cache.
inline constexpr ReadRequest<Nothing, Nothing> INIT_RESUME_LIST_DATA{"init_resume_list_data"};
inline constexpr ReadRequest<Nothing, Nothing> INIT_ALL_RESUME_LIST_DATA{"init_all_resume_list_data"};
inline constexpr ReadRequest<Nothing, Nothing> RE_GET_RESUME_LIST_DATA{"re_get_resume_list_data"};
// Answers with the stream's rows for the newest stored cards.
inline constexpr ReadRequest<Nothing, StreamEntries> GET_LOCAL_RESULE_DATA{"get_loacl_resule_data"};
inline constexpr Event<> CARDS_CHANGED{"zp_cards_changed"};

inline constexpr ReadRequest<Nothing, StreamEntry> GET_NEWS_DATA{"get_news_data_zp"};
// Answers null if nobody was invited today, and too few job seekers are suitable.
inline constexpr ReadRequest<Nothing, StreamEntry> GET_TALENT_SELECTION_DATA{"get_talent_selecttion_data"};
// Answers with the login reward; nullopt if the server has none to show now.
inline constexpr ReadRequest<Nothing, std::optional<FreeResumeVo>> ZP_GET_MONEY{"zp_get_money"};
inline constexpr ReadRequest<Nothing, QString> GET_COMPNAY_NAME_DATA{"get_company_name_data"};

}  // namespace ZPMessageEvent

namespace ZPDeskEvent {
// Answers whether the recruiter opens the message tab for the first time on this device. If so, also fetches a message
// from the product's team. If there is no connection, the next time counts as the first again.
inline constexpr Request<Nothing, bool> SET_FIRSTLAND_ZP{"zpset_firstland_zp"};
// Takes the free résumés. Answers with the address of the page about them; empty if unknown.
inline constexpr Change<Nothing, QString> FREE_RESUME_CLICK_EVENT{"zpdesk_free_resume_click_event", "领取简历"};
}  // namespace ZPDeskEvent

namespace ZPEvent {
inline constexpr Event<> INIT_PHONE_LISTENER{"init_phone_listener"};
}

}  // namespace velmora

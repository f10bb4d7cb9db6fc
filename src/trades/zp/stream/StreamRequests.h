#pragma once

#include "model/Chat.h"
#include "mvc/Request.h"
#include "zp/ZPEvents.h"

namespace velmora {

// The rows that the stream has beside those of the message hub (RecentMessageType).
namespace ZPMessageType {
enum : int { ZP_MESSAGE = 6, JOB_BUTTON = 101, RE_GET_LIST_BUTTON = 102 };
// Of a ZP_MESSAGE. That of a card is the card's type plus 1, and all beyond the last count as the last.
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

// The login reward: a fee for each day of a series on which the recruiter comes.
struct FreeResumeVo {
  QList<quint32> loginDays;  // 1 for a day whose fee was taken
  QList<quint32> moneyArr;   // yuan
  int currentDay = 0;        // from 1
};

namespace ZPMessageEvent {

// These three bring the table of cards up to date: with the newer ones, with all, with the newer ones from the cache.
inline constexpr ReadRequest<Nothing, Nothing> INIT_RESUME_LIST_DATA{"init_resume_list_data"};
inline constexpr ReadRequest<Nothing, Nothing> INIT_ALL_RESUME_LIST_DATA{"init_all_resume_list_data"};
inline constexpr ReadRequest<Nothing, Nothing> RE_GET_RESUME_LIST_DATA{"re_get_resume_list_data"};
// What that table holds.
inline constexpr ReadRequest<Nothing, StreamEntries> GET_LOCAL_RESULE_DATA{"get_loacl_resule_data"};
inline constexpr Event<> CARDS_CHANGED{"zp_cards_changed"};

inline constexpr ReadRequest<Nothing, StreamEntry> GET_NEWS_DATA{"get_news_data_zp"};
// Null while there are too few job seekers to recommend.
inline constexpr ReadRequest<Nothing, StreamEntry> GET_TALENT_SELECTION_DATA{"get_talent_selecttion_data"};
// His reward for logging in, if there is one: free résumés.
inline constexpr ReadRequest<Nothing, std::optional<FreeResumeVo>> ZP_GET_MONEY{"zp_get_money"};
inline constexpr ReadRequest<Nothing, QString> GET_COMPNAY_NAME_DATA{"get_company_name_data"};

}  // namespace ZPMessageEvent

namespace ZPDeskEvent {
// Answers true once for each recruiter.
inline constexpr Request<Nothing, bool> SET_FIRSTLAND_ZP{"zpset_firstland_zp"};
// Takes the free résumés. Answers the address of their page, if that is known.
inline constexpr Change<Nothing, QString> FREE_RESUME_CLICK_EVENT{"zpdesk_free_resume_click_event", "领取简历"};
}  // namespace ZPDeskEvent

namespace ZPEvent {
inline constexpr Event<> INIT_PHONE_LISTENER{"init_phone_listener"};
}

}  // namespace velmora

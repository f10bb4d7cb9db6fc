#pragma once

#include "mvc/Event.h"

namespace velmora {

// What the recruiter's features tell each other. What carries a résumé stands with the résumés.

namespace ZPEvent {
inline constexpr Event<> SHOW_RESUME_SEARCH_VIEW_EVENT{"show_resume_search_view_event"};
// The résumé inbox.
inline constexpr Event<> SHOW_JOBSEEKER_VIEW_EVENT{"show_jobseeker_view_event"};
// The résumés of one job: its id and its title.
inline constexpr Event<QString, QString> SHOW_RESUME_LIST_VIEW{"show_resume_list_view"};
// Whoever has taken the free résumés sends the address of the page that tells of them.
inline constexpr Event<QString> SHOW_RECEIVE_RESUME_VIEW{"show_receive_resume_view"};
inline constexpr Event<> SHOW_JOB_LIST_VIEW{"showJobListView"};
// The kinds of shop, with which a new recruiter begins.
inline constexpr Event<> SHOW_BATCH_SHOP_VIEW_EVENT{"show_bath_shop_viw_event"};
}  // namespace ZPEvent

namespace ZPDeskEvent {
// The message tab sends these two when it is built: the guide opens if it is due, and the jobs are checked.
inline constexpr Event<> SHOW_DESK_VIEW_GUIDE{"zpdesk_show_desk_view_guide"};
inline constexpr Event<> FIRST_GET_WAITOPTIMIZE_EVENT{"zpdesk_first_get_waitoptimize_event"};

// The job form at once, with its PublishOrigin. A PublishGate asks first whether the recruiter may publish.
inline constexpr Event<int> SHOW_PUBLISH_VIEW_EVENT{"show_publish_view"};
}  // namespace ZPDeskEvent

namespace ZPBatchEvent {
// The kinds of shop have been seen, so the guide is due no more.
inline constexpr Event<> SHOW_BATCH_PUBLISH_VIEW{"show_batch_publish_view"};
}  // namespace ZPBatchEvent

namespace ZPMessageEvent {
// Job seekers were invited, so the stream's card of them is out of date.
inline constexpr Event<> MESSAGE_REFRESH_TALENTSELECTION{"message_reflresh_talentselection"};
}  // namespace ZPMessageEvent

}  // namespace velmora

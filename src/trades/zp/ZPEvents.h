#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events between the recruiter's features. Those that carry a résumé are in zp/resumes/Resumes.h.

namespace ZPEvent {
inline constexpr Event<> SHOW_RESUME_SEARCH_VIEW_EVENT{"show_resume_search_view_event"};
// Opens the résumé inbox.
inline constexpr Event<> SHOW_JOBSEEKER_VIEW_EVENT{"show_jobseeker_view_event"};
// Opens the list of résumés for one job. Carries the job's id and title.
inline constexpr Event<QString, QString> SHOW_RESUME_LIST_VIEW{"show_resume_list_view"};
// Opens the web page about the free résumés that the recruiter has just received. Carries the page's address.
inline constexpr Event<QString> SHOW_RECEIVE_RESUME_VIEW{"show_receive_resume_view"};
inline constexpr Event<> SHOW_JOB_LIST_VIEW{"showJobListView"};
// Opens the guide for new recruiters, which asks for the kind of shop.
inline constexpr Event<> SHOW_BATCH_SHOP_VIEW_EVENT{"show_bath_shop_viw_event"};
}  // namespace ZPEvent

namespace ZPDeskEvent {
// Both are sent when the message tab is created. The first opens the guide for new recruiters if it is due. The second
// starts a check for jobs that can be optimised, for example refreshed.
inline constexpr Event<> SHOW_DESK_VIEW_GUIDE{"zpdesk_show_desk_view_guide"};
inline constexpr Event<> FIRST_GET_WAITOPTIMIZE_EVENT{"zpdesk_first_get_waitoptimize_event"};

// Opens the job form, or brings one that is open already to the front as it is. Carries a PublishOrigin. To check first
// whether the recruiter may publish, use a PublishGate.
inline constexpr Event<int> SHOW_PUBLISH_VIEW_EVENT{"show_publish_view"};
}  // namespace ZPDeskEvent

namespace ZPBatchEvent {
// Sent when the guide for new recruiters has been shown, so that it does not open again. In spite of its name, this
// event opens no screen.
inline constexpr Event<> SHOW_BATCH_PUBLISH_VIEW{"show_batch_publish_view"};
}  // namespace ZPBatchEvent

namespace ZPMessageEvent {
// Sent when an invitation goes to recommended job seekers, even if it then fails. The message stream is loaded again
// when it is next shown, to update its entry about them.
inline constexpr Event<> MESSAGE_REFRESH_TALENTSELECTION{"message_reflresh_talentselection"};
}  // namespace ZPMessageEvent

}  // namespace velmora

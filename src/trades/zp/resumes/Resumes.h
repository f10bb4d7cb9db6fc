#pragma once

#include "model/ZPResumeVo.h"
#include "screens/Page.h"
#include "utils/Json.h"

namespace velmora {

using ZPResumePtr = std::shared_ptr<ZPResumeVo>;

// A row of a list, a search or the message stream. Never null; what is no object gives the defaults.
ZPResumePtr parseResume(const Json& row);
// The rows of a reply; none at all is an empty page, and what is no list a failure. A row without the résumé's id is
// left out: it leads nowhere.
std::optional<Page<ZPResumeVo>> parseResumes(const Json& rows);

namespace ZPResumeEvent {
// Opens the résumé; the second for one that a search has found.
inline constexpr Event<ZPResumePtr> SHOW_RESUME_INFO_EVENT{"show_resume_info_event"};
inline constexpr Event<ZPResumePtr> SHOW_RESUME_INFO_EVENT_SEARCH{"show_resume_info_search_event"};
// A download has brought a phone number.
inline constexpr Event<> RESUME_DOWNLOAD_COMPLETE_EVENT{"resume_download_complete_event"};
}  // namespace ZPResumeEvent

namespace ZPResumeListEvent {
// Marks the record read at once, then its card in the message stream and its delivery on the server. A record without
// a delivery is left alone.
inline constexpr Event<ZPResumePtr> SET_READ{"zpresumelistevent_set_read"};
// The record's isRead has changed: by SET_READ, or back again because the server was not told.
inline constexpr Event<ZPResumePtr> READ_CHANGED{"zpresumelistevent_read_changed"};
// The record has got its phone number, which the résumé's other records may lack.
inline constexpr Event<ZPResumePtr> PHONE_KNOWN{"zpresumelistevent_phone_known"};
// The server has deleted it.
inline constexpr Event<ZPResumePtr> GET_DEL_RESUME{"zpresumelistevent_get_del_resume"};
}  // namespace ZPResumeListEvent

}  // namespace velmora

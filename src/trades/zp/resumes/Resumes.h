#pragma once

#include "model/ZPResumeVo.h"
#include "screens/Page.h"
#include "utils/Json.h"

namespace velmora {

using ZPResumePtr = std::shared_ptr<ZPResumeVo>;

// Parses a row of a list, a search or the message stream. Never null: a row that is no object gives default values.
ZPResumePtr parseResume(const Json& row);
// Parses a list of résumés. Returns an empty page if there is no data, and nullopt if the data is no list. Leaves out
// résumés without an id, because they cannot be opened.
std::optional<Page<ZPResumeVo>> parseResumes(const Json& rows);

namespace ZPResumeEvent {
// Open a résumé; the second one is for résumés that a search has found.
inline constexpr Event<ZPResumePtr> SHOW_RESUME_INFO_EVENT{"show_resume_info_event"};
inline constexpr Event<ZPResumePtr> SHOW_RESUME_INFO_EVENT_SEARCH{"show_resume_info_search_event"};
inline constexpr Event<> RESUME_DOWNLOAD_COMPLETE_EVENT{"resume_download_complete_event"};
}  // namespace ZPResumeEvent

namespace ZPResumeListEvent {
// Marks a résumé as read: in the record, on its card in the message stream, and at the server. Does nothing if the
// record's `id` is 0, as in a card that was made from a notice: the server needs this id.
inline constexpr Event<ZPResumePtr> SET_READ{"zpresumelistevent_set_read"};
// Sent when SET_READ has changed isRead in the record. If the server could not be told that the résumé was read, isRead
// changes back, and the event is sent again.
inline constexpr Event<ZPResumePtr> READ_CHANGED{"zpresumelistevent_read_changed"};
// Sent when the record has got its phone number. Other records of the same résumé may still lack it.
inline constexpr Event<ZPResumePtr> PHONE_KNOWN{"zpresumelistevent_phone_known"};
// Sent when the server has deleted the résumé.
inline constexpr Event<ZPResumePtr> GET_DEL_RESUME{"zpresumelistevent_get_del_resume"};
}  // namespace ZPResumeListEvent

}  // namespace velmora

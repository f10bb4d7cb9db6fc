#pragma once

#include <pugixml.hpp>

#include "zp/resumes/Resumes.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The résumé cards of the message stream, from the server's rows and notices through their table to its entries.
namespace StreamCards {

ZPResumePtr xmlToResumeVo(const pugi::xml_node& notice);
// The card that an entry carries, or null.
ZPResumePtr of(const RecentMessageListVo& entry);

// The time of the newest card that a fetch has brought, or 0. The card of a notice does not count: the server may have
// older ones that never came.
qint64 fetchedUpTo();
// Stores the rows of a fetch, with `alone` in place of all that were there when it was sent; `newestThen` was the time
// of the newest of those. A page without rows changes nothing.
Outcome<Nothing> take(const Json& result, bool alone, qint64 newestThen);
// The stored card of the same résumé and job seeker, or null.
ZPResumePtr storedLike(const ZPResumeVo& card);
// The newest first; and, where there are older ones, the entry that leads to all job seekers.
StreamEntries entries();

}  // namespace StreamCards

}  // namespace velmora

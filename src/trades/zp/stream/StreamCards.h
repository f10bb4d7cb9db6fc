#pragma once

#include <pugixml.hpp>

#include "zp/resumes/Resumes.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The message stream's cards about job seekers: made from rows and notices, stored, and shown as stream entries.
namespace StreamCards {

ZPResumePtr xmlToResumeVo(const pugi::xml_node& notice);
// Returns the card of a stream entry; null if it has none.
ZPResumePtr of(const RecentMessageListVo& entry);

// Returns the time up to which cards were fetched from the server. The next fetch of newer cards starts there, or asks
// for all cards if this time is 0 or less. Cards from notices do not count: otherwise that fetch would skip older cards
// that are still missing.
qint64 fetchedUpTo();
// Stores the cards of a server's answer. An empty answer changes nothing; an unreadable one is a failure.
// If `alone` is true, the cards replace all stored ones up to `newestThen`, which is the time of the newest card when
// the request was sent. Later cards came in notices, and are kept.
Outcome<Nothing> take(const Json& result, bool alone, qint64 newestThen);
// Returns the stored card with the same resumeID and ruserId; null if there is none.
ZPResumePtr storedLike(const ZPResumeVo& card);
// Returns the entries of the newest stored cards, newest first. If there may be older cards than these, adds an entry
// that opens the résumé inbox.
StreamEntries entries();

}  // namespace StreamCards

}  // namespace velmora

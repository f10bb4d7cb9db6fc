#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "imsocket/vip/PostItems.h"

// Functions that turn server answers into rows for the lists of listings: one for posts, one for promoted posts, one
// for bids.
namespace velmora::ListingReaders {

Page<HousePostLstData> fromPosts(const QList<FangChanPostInfo>& posts, const ListingSource& source);
// Reads the result code and the rows of an answer. An answer with rows but without a code counts as a success.
Outcome<Page<HousePostLstData>> fromPromoted(const Json& answer, const ListingSource& source, int pageSize);
// Returns one row for each listing for which the broker has offered a price in at least one zone. The row shows for how
// many zones the listing has a bid, including those without a price.
Page<HousePostLstData> fromBids(const Bids& bids, const ListingSource& source);
// Returns how many pushes or refreshes are left; nullopt if the page contains no count.
std::optional<int> remainOf(const Json& page);

}  // namespace velmora::ListingReaders

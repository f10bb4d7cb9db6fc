#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "imsocket/vip/PostItems.h"

// The rows of the listing lists, from what their three sources send.
namespace velmora::ListingReaders {

Page<HousePostLstData> fromPosts(const QList<FangChanPostInfo>& posts, const ListingSource& source);
// Of a whole answer, also of one that holds nothing but rows.
Outcome<Page<HousePostLstData>> fromPromoted(const Json& answer, const ListingSource& source, int pageSize);
// Each listing that has a bid once, with the number of its zones.
Page<HousePostLstData> fromBids(const Bids& bids, const ListingSource& source);
// How many pushes or refreshes are left; nothing when the page holds no count.
std::optional<int> remainOf(const Json& page);

}  // namespace velmora::ListingReaders

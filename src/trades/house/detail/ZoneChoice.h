#pragma once

#include "house/detail/ListingDetail.h"

namespace velmora {

// Lets the broker choose where a listing is to bid: one of the suggested zones from a sheet, or any business area from
// the picker behind its last row. Nothing is heard when he cancels.
void chooseBidZone(const ListingSubject& subject, const AuctionZones& zones,
                   const std::function<void(const DispLocal&)>& chosen);

}  // namespace velmora

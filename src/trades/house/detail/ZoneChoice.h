#pragma once

#include "house/detail/ListingDetail.h"

namespace velmora {

// Lets the broker choose the zone for a new bid. If the broker cancels, `chosen` is not called.
void chooseBidZone(const ListingSubject& subject, const AuctionZones& zones,
                   const std::function<void(const DispLocal&)>& chosen);

}  // namespace velmora

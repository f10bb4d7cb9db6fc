#pragma once

#include "house/listings/ListingKinds.h"
#include "model/VipBrokerData.h"
#include "screens/Page.h"
#include "utils/Money.h"

namespace velmora {

using Listing = std::shared_ptr<HousePostLstData>;

// One list of one channel.
struct ListingSource {
  std::shared_ptr<VipBrokerData> channelData;
  const ListingKind* kind = nullptr;

  bool operator==(const ListingSource&) const = default;
};

// The batch of that list, for these of its rows.
struct ListingOrder {
  ListingSource source;
  std::vector<Listing> listings;
  int pushPostTime = 0;  // days
  const char* done;      // behind the number of those that it was done to

  bool operator==(const ListingOrder&) const = default;
};

namespace VipHouseListViewEvent {
inline constexpr PageRequest<HousePostLstData, ListingSource> GET_VIP_POSTLIST_EVENT{"get_vip_postlist_event"};
// What is left in the channel with this vid.
inline constexpr ReadRequest<QString, int> GET_VIP_PUSHREMAIN_EVENT{"get_vip_pushremain_event"};
inline constexpr ReadRequest<QString, int> GET_VIP_REFRESHREMAIN_EVENT{"get_vip_refreshremain_event"};
inline constexpr ReadRequest<Nothing, std::optional<Money>> GET_VIP_PROMOTION_BALANCE_EVENT{
    "get_vip_promotion_balance_event"};
// Ends when the merchant has read for how many listings it was done, wherever he is by then. He may be asked first.
inline constexpr Request<ListingOrder> POSTLIST_BATCH_EVENT{"postlist_batch_event", 3'600'000};
}  // namespace VipHouseListViewEvent

}  // namespace velmora

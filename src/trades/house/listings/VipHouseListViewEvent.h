#pragma once

#include "house/listings/ListingKinds.h"
#include "model/VipBrokerData.h"
#include "screens/Page.h"
#include "utils/Money.h"

namespace velmora {

using Listing = std::shared_ptr<HousePostLstData>;

// Identifies a list of listings: the category, and which of the category's lists it is.
struct ListingSource {
  std::shared_ptr<VipBrokerData> channelData;
  const ListingKind* kind = nullptr;

  bool operator==(const ListingSource&) const = default;
};

// A request to apply the batch action of a list to some of its listings, at least one.
struct ListingOrder {
  ListingSource source;
  std::vector<Listing> listings;
  int pushPostTime = 0;  // for a push: its duration in days
  const char* done;      // end of the final message, such as "条刷新成功" after the number of successes

  bool operator==(const ListingOrder&) const = default;
};

namespace VipHouseListViewEvent {
inline constexpr PageRequest<HousePostLstData, ListingSource> GET_VIP_POSTLIST_EVENT{"get_vip_postlist_event"};
// These two return how many pushes and refreshes are left in a category. They carry the category's id, which is
// VipBrokerData::vid.
inline constexpr ReadRequest<QString, int> GET_VIP_PUSHREMAIN_EVENT{"get_vip_pushremain_event"};
inline constexpr ReadRequest<QString, int> GET_VIP_REFRESHREMAIN_EVENT{"get_vip_refreshremain_event"};
inline constexpr ReadRequest<Nothing, std::optional<Money>> GET_VIP_PROMOTION_BALANCE_EVENT{
    "get_vip_promotion_balance_event"};
// Pushes or refreshes several listings, and then tells the merchant for how many this has succeeded, even if they have
// left the screen. The time-out is long because the merchant may be asked questions first.
inline constexpr Request<ListingOrder> POSTLIST_BATCH_EVENT{"postlist_batch_event", 3'600'000};
}  // namespace VipHouseListViewEvent

}  // namespace velmora

#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct HousePostLstData;
struct VipBrokerData;

// Events that the features around an agent's listings send to each other.
namespace IMEvent {
// Opens the lists of offices, shops or factories. Carries the category, and the index of the tab to show (nullopt: the
// first).
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_VIPHOUSE_LIST_VIEW{
    "show_post_viphouse_list_view"};
// Opens the lists of second-hand homes. Carries the category, and the index of the tab to show (nullopt: the first).
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ESFVIPHOUSE_LIST_VIEW{
    "show_post_esfviphouse_list_view"};
// Opens the lists of homes for rent. Carries the category, and the index of the tab to show (nullopt: the first).
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ZFVIPHOUSE_LIST_VIEW{
    "show_post_zfviphouse_list_view"};
// Opens the detail screen of a listing. Carries the listing and its category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> SHOW_ESTATE_DETAIL_VIEW{
    "showEstateDetailView"};
// Opens the screen on which the agent bids for a top place. Carries the record of the bid, and the category. If the bid
// was just started, the record is that of the listing, whose auctionID is then the id of the bid.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>
    SHOW_ESTATE_AUCTION_STAGE_VIEW{"showEstateAuctionStageView"};
// Sent when the agent has changed a listing in the lists or on its detail screen, for example pushed it or cancelled
// the push. Carries the listing and a PostLstStatusType.
inline constexpr Event<std::shared_ptr<HousePostLstData>, QString> POST_STATUS_CHANGE_SUCCESS{
    "post_status_change_success"};
}  // namespace IMEvent

}  // namespace velmora

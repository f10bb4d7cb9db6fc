#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct HousePostLstData;
struct VipBrokerData;

// What the features around an agent's listings tell each other.
namespace IMEvent {
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_VIPHOUSE_LIST_VIEW{
    "show_post_viphouse_list_view"};
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ESFVIPHOUSE_LIST_VIEW{
    "show_post_esfviphouse_list_view"};
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ZFVIPHOUSE_LIST_VIEW{
    "show_post_zfviphouse_list_view"};
// Listing, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> SHOW_ESTATE_DETAIL_VIEW{
    "showEstateDetailView"};
// Listing or bid, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>
    SHOW_ESTATE_AUCTION_STAGE_VIEW{"showEstateAuctionStageView"};
// Listing, kind of change.
inline constexpr Event<std::shared_ptr<HousePostLstData>, QString> POST_STATUS_CHANGE_SUCCESS{
    "post_status_change_success"};
}  // namespace IMEvent

}  // namespace velmora

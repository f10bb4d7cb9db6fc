#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct HousePostLstData;
struct HousePromotionData;
struct VipBrokerData;

// How the trades open the screens that sell promotions.
namespace BusinessPayEvent {

// The state, the listing and its category. The last two come back as they are with IMEvent::REFRESH_ESTATE_DETAIL_VIEW.
using ShowPromotion =
    Event<std::shared_ptr<HousePromotionData>, std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>;

inline constexpr ShowPromotion SHOW_POST_TOP_VIEW{"show_post_top_view"};
inline constexpr ShowPromotion SHOW_INTELLIGENPAGE{"show_intelligenpage"};
// The post of this id is pinned in another way, or no more.
inline constexpr Event<QString> TOP_COMMIT{"post_top_commit"};

}  // namespace BusinessPayEvent

namespace IMEvent {
// Listing, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> REFRESH_ESTATE_DETAIL_VIEW{
    "refreshEstateDetailView"};
}  // namespace IMEvent

}  // namespace velmora

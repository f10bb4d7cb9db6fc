#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct HousePostLstData;
struct HousePromotionData;
struct VipBrokerData;

// Events about the promotions that merchants buy for their posts, such as a place at the top.
namespace BusinessPayEvent {

// Opens the screen on which the merchant buys a promotion for a listing. Carries three records: the promotion's current
// state, the listing, and the listing's category. If the pinning of a post has changed, TOP_COMMIT is sent. When the
// merchant leaves the screen, or another promotion may have changed, IMEvent::REFRESH_ESTATE_DETAIL_VIEW is sent.
using ShowPromotion =
    Event<std::shared_ptr<HousePromotionData>, std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>;

inline constexpr ShowPromotion SHOW_POST_TOP_VIEW{"show_post_top_view"};
inline constexpr ShowPromotion SHOW_INTELLIGENPAGE{"show_intelligenpage"};
// Sent when a post has been pinned or unpinned, or its pinning was changed. Carries the post's id.
inline constexpr Event<QString> TOP_COMMIT{"post_top_commit"};

}  // namespace BusinessPayEvent

namespace IMEvent {
// Makes the screens that show a listing load its data again. Carries the listing and its category. Use only the `tid`
// of the listing, since its other fields may be empty.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> REFRESH_ESTATE_DETAIL_VIEW{
    "refreshEstateDetailView"};
}  // namespace IMEvent

}  // namespace velmora

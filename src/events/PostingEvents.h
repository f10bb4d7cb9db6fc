#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct PostLstData;
struct PublishData;
struct VipBrokerData;

// The ways to the merchant's posts and to new ones.
namespace IMEvent {
// Category, tab (0), flag (true), post, kind of broker (1).
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>, std::optional<bool>,
                       std::optional<std::shared_ptr<PostLstData>>, std::optional<int>>
    SHOW_POST_LIST_VIEW{"show_post_list_view"};
// As a member, dictionary key of the categories.
inline constexpr Event<bool, QString> ENTER_PUBLICATIONTYPE_VIEW{"enterPublicActionTypeView"};
// Category, its name, city, as a member, draft.
inline constexpr Event<int, QString, int, bool, std::optional<std::shared_ptr<PublishData>>> SHOW_CAR_POST_VIEW{
    "show_car_post_view"};
// Post id.
inline constexpr Event<QString> SHOW_CAR_UPDATE_VIEW{"show_car_update_view"};
}  // namespace IMEvent

}  // namespace velmora

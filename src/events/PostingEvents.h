#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct PostLstData;
struct PublishData;
struct VipBrokerData;

// Events that open the merchant's posts, and the forms for new ones.
namespace IMEvent {
// Opens the list of the merchant's posts. The first value is the category to show; null means all posts. Merchants
// without a membership always see all. The last value is the kind of real-estate merchant, on which the price of a
// refresh depends. The values between them have no effect.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>, std::optional<bool>,
                       std::optional<std::shared_ptr<PostLstData>>, std::optional<int>>
    SHOW_POST_LIST_VIEW{"show_post_list_view"};
// Opens the screen to choose the category of a new post. Carries a flag that has no effect, and the dictionary key of
// the categories to choose from.
inline constexpr Event<bool, QString> ENTER_PUBLICATIONTYPE_VIEW{"enterPublicActionTypeView"};
// Opens the form for a new post about a car. Carries the category's id and name, the city's id, whether the merchant
// publishes as a member, and the draft to continue. With a draft, the other values have no effect.
inline constexpr Event<int, QString, int, bool, std::optional<std::shared_ptr<PublishData>>> SHOW_CAR_POST_VIEW{
    "show_car_post_view"};
// Carries the post's id.
inline constexpr Event<QString> SHOW_CAR_UPDATE_VIEW{"show_car_update_view"};
}  // namespace IMEvent

}  // namespace velmora

#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "mvc/Event.h"

namespace velmora {

struct CheckListRenderLabelAndSelectedVo;
struct PublicationTypeData;
struct PublishData;
struct PublishedPost;

// Events that open the screens on the way to a published post.
namespace IMEvent {
// Opens the house form. Carries the category, its name, the city's id, whether a member posts, and the draft, if any.
inline constexpr Event<std::shared_ptr<PublicationTypeData>, QString, int, bool,
                       std::optional<std::shared_ptr<PublishData>>>
    SHOW_ENTIRERENT_PUBLICATION_VIEW{"show_entire_rent_publiction_view"};
// Opens the screen that follows a publication. Carries the published post and its category's id.
inline constexpr Event<std::shared_ptr<PublishedPost>, int> SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW{
    "show_entire_rent_publictionresult_view"};
// Opens the list of cities. Carries the key of the list of categories, the post's category, and whether the merchant
// posts as a member (with a paid membership).
inline constexpr Event<QString, std::shared_ptr<PublicationTypeData>, bool> ENTER_CHOOSE_CITY_VIEW{
    "enterChooseCityView"};
// Opens the picker for a residential community in a city. Carries the function that receives the chosen name, and the
// city's id.
inline constexpr Event<std::function<void(const QString&)>, int> SHOW_POST_AREASELECT_WINDOW{
    "show_post_areaselect_window"};
// Opens the list of furniture. Carries the function that is called when the merchant has closed it with a button, and
// the entries.
inline constexpr Event<std::function<void()>, std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>>>
    SHOW_POST_HOUSE_FURNITURE_WINDOW{"show_post_house_furniture_window"};
}  // namespace IMEvent

}  // namespace velmora

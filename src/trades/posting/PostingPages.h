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

// The pages on the way to a published post.
namespace IMEvent {
// Category, its name, city, as a member, draft.
inline constexpr Event<std::shared_ptr<PublicationTypeData>, QString, int, bool,
                       std::optional<std::shared_ptr<PublishData>>>
    SHOW_ENTIRERENT_PUBLICATION_VIEW{"show_entire_rent_publiction_view"};
// The post, its category.
inline constexpr Event<std::shared_ptr<PublishedPost>, int> SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW{
    "show_entire_rent_publictionresult_view"};
// Dictionary key, category, as a member.
inline constexpr Event<QString, std::shared_ptr<PublicationTypeData>, bool> ENTER_CHOOSE_CITY_VIEW{
    "enterChooseCityView"};
// Hears the chosen community, city.
inline constexpr Event<std::function<void(const QString&)>, int> SHOW_POST_AREASELECT_WINDOW{
    "show_post_areaselect_window"};
// Called when it closes, what can be chosen.
inline constexpr Event<std::function<void()>, std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>>>
    SHOW_POST_HOUSE_FURNITURE_WINDOW{"show_post_house_furniture_window"};
}  // namespace IMEvent

}  // namespace velmora

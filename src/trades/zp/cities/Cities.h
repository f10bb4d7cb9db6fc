#pragma once

#include "model/VipInfo.h"
#include "mvc/Event.h"

namespace velmora {

// The screen that has opened the city picker.
enum class ZPCityListFromViewType { RESUME_SEARCH = 1, WORK_AREA = 2 };

namespace ZPEvent {
inline constexpr Event<ZPCityListFromViewType> SHOW_CITY_LIST_VIEW_EVENT{"show_city_list_view_event"};
// Sent when a city was chosen. Also carries the screen that opened the city picker: all other screens ignore the event.
inline constexpr Event<DispLocal, ZPCityListFromViewType> CITY_CHANGE{"city_change"};
}  // namespace ZPEvent

}  // namespace velmora

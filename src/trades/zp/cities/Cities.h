#pragma once

#include "model/VipInfo.h"
#include "mvc/Event.h"

namespace velmora {

// Who has opened the city picker.
enum class ZPCityListFromViewType { RESUME_SEARCH = 1, WORK_AREA = 2 };

namespace ZPEvent {
inline constexpr Event<ZPCityListFromViewType> SHOW_CITY_LIST_VIEW_EVENT{"show_city_list_view_event"};
// The choice, for that opener alone.
inline constexpr Event<DispLocal, ZPCityListFromViewType> CITY_CHANGE{"city_change"};
}  // namespace ZPEvent

}  // namespace velmora

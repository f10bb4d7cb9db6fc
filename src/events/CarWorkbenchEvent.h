#pragma once

#include <any>

#include "events/ViewEvents.h"
#include "mvc/Event.h"

namespace velmora {

// What the used-car desk hears, from its widgets and over the bus.
struct CarWorkbenchEvent : DataEvent<std::any> {
  static constexpr char CAR_COMMON_TOOLS_CLICK[] = "car_common_tools_click";  // the tool's id, a QString
  static constexpr Event<> SHOW_CAR_DEST_TAB{"show_car_dest_tab"};
  using DataEvent::DataEvent;
};

namespace IMEvent {
inline constexpr Event<> SHOW_CAR_QUICK_BUSINESS_LIST{"show_car_quick_business_list"};
}  // namespace IMEvent

}  // namespace velmora

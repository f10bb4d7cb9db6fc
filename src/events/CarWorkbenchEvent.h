#pragma once

#include <any>

#include "events/ViewEvents.h"
#include "mvc/Event.h"

namespace velmora {

// SHOW_CAR_DEST_TAB updates the car dealer's desk, which is the first tab of the main screen. CAR_COMMON_TOOLS_CLICK is
// sent on the desks of other trades, too: the merchant has tapped a tool, such as the mortgage calculator.
struct CarWorkbenchEvent : DataEvent<std::any> {
  static constexpr char CAR_COMMON_TOOLS_CLICK[] = "car_common_tools_click";  // carries the tool's id, a QString
  static constexpr Event<> SHOW_CAR_DEST_TAB{"show_car_dest_tab"};
  using DataEvent::DataEvent;
};

namespace IMEvent {
inline constexpr Event<> SHOW_CAR_QUICK_BUSINESS_LIST{"show_car_quick_business_list"};
}  // namespace IMEvent

}  // namespace velmora

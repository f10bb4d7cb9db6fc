#pragma once

#include <any>

#include "events/ViewEvents.h"
#include "mvc/Event.h"

namespace velmora {

// What the rows of a desk tell it.
struct HouseEvents : DataEvent<std::any> {
  static constexpr char HOUSE_TOOLS_CLICK[] = "house_tools_click";  // the tool's id
  static constexpr char HOUSE_BROKER_CLICK[] = "house_broker_click";
  using DataEvent::DataEvent;
};

// What the real-estate module hears over the bus.
namespace HouseEvent {
inline constexpr Event<> SHOW_BROKER_REGISTRATION_EVENT{"show_broker_registration_event"};
}

// Those of its usage reports that other modules send.
namespace HouseReportLogData {
inline constexpr char HOUSE_DESKVIEW_QD_CLICK[] = "house_deskview_qd_click";
inline constexpr char HOUSE_BROKER_REFRESH[] = "house_broker_refresh";
}  // namespace HouseReportLogData

}  // namespace velmora

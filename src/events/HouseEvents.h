#pragma once

#include <any>

#include "events/ViewEvents.h"
#include "mvc/Event.h"

namespace velmora {

// Taps on a desk's tools (HOUSE_TOOLS_CLICK), and on the row that opens the estate agents' check-in at a residential
// community (HOUSE_BROKER_CLICK). The desk's controller receives them.
struct HouseEvents : DataEvent<std::any> {
  static constexpr char HOUSE_TOOLS_CLICK[] = "house_tools_click";  // carries the tool's id
  static constexpr char HOUSE_BROKER_CLICK[] = "house_broker_click";
  using DataEvent::DataEvent;
};

// Events that other modules send to the real-estate module.
namespace HouseEvent {
inline constexpr Event<> SHOW_BROKER_REGISTRATION_EVENT{"show_broker_registration_event"};
}

// Keys of the usage reports that other modules send for the real-estate module.
namespace HouseReportLogData {
inline constexpr char HOUSE_DESKVIEW_QD_CLICK[] = "house_deskview_qd_click";
inline constexpr char HOUSE_BROKER_REFRESH[] = "house_broker_refresh";
}  // namespace HouseReportLogData

}  // namespace velmora

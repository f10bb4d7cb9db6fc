#pragma once

#include "model/PullDropListDataItem.h"
#include "mvc/Configuration.h"
#include "screens/Page.h"

namespace velmora {

// A customer's appointment to see a flat.
struct Visit : PullDropListDataItem {
  QString id, customer, place;
};

namespace VisitEvent {
inline constexpr Event<> SHOW_VISITS{"show_visits"};
inline constexpr Event<QString> SHOW_VISIT{"show_visit"};
inline constexpr PageRequest<Visit> GET_VISITS{"get_visits"};
inline constexpr ReadRequest<QString, QString> GET_NOTE{"get_visit_note"};  // takes an id, returns a text
inline constexpr Change<QString> CONFIRM{"confirm_visit", "确认"};
}  // namespace VisitEvent

struct VisitsConfig : Configuration {
  VisitsConfig();
};

}  // namespace velmora

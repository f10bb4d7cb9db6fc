#pragma once

#include <QtCore/QStringList>

#include "events/ChatEvent.h"
#include "events/SettingsEvents.h"
#include "mvc/Request.h"

namespace velmora {

// Which cards the features screen shows.
struct FeatureRequest {
  static constexpr char FEATURES[] = "features", ACTIVITIES[] = "activities";

  bool ishouse = false;
  bool isbroker = false;  // takes part in the smart recommendation
  QString type;
};

namespace ChatEvent {
inline constexpr Event<FeatureRequest> SHOW_FEATRUES_EVENT{"show_features_event"};
}

// The page of the product's team.
namespace TeamEvent {
inline constexpr Event<> SHOW_VELMORATEAM{" show_velmorateam"};  // with the blank
// Whether to show the guide now: yes once for each estate agent.
inline constexpr Request<Nothing, bool> CHECK_GUIDE_STATE{"check_guide_state"};
// Marks the notices as read, and answers their HTML, newest first.
inline constexpr ReadRequest<Nothing, QStringList> CHECK_TEAM_MSGS{"check_team_msgs"};
// Carries the type of a FeatureRequest.
inline constexpr Request<QString> OPEN_FEATURES{ChatEvent::SHOW_FEATRUES_EVENT.text};
inline constexpr Request<> OPEN_FEEDBACK{IMEvent::SHOW_SETTINGVIEW_FEEDBACK.text};
inline constexpr Request<std::shared_ptr<FeaturesVO>> OPEN_CARD{ChatEvent::SHOW_FEATRUES_DETAIL_EVENT.text};
// The merchant goes on to the feature itself. No request: its page has closed by then.
inline constexpr Event<std::shared_ptr<FeaturesVO>> CHANGE_PAGE_EVENT{"change_page_event"};
}  // namespace TeamEvent

}  // namespace velmora

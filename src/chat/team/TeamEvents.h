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
  bool isbroker = false;  // whether the merchant can receive recommended customers
  QString type;
};

namespace ChatEvent {
inline constexpr Event<FeatureRequest> SHOW_FEATRUES_EVENT{"show_features_event"};
}

// Events and requests of the page with the notices of the product's team.
namespace TeamEvent {
inline constexpr Event<> SHOW_VELMORATEAM{" show_velmorateam"};  // the blank is part of the name
// Whether to show the guide, a picture that explains the page. True only for estate agents, and only once for each of
// them.
inline constexpr Request<Nothing, bool> CHECK_GUIDE_STATE{"check_guide_state"};
// Marks the notices as read. Answers with their HTML, newest first.
inline constexpr ReadRequest<Nothing, QStringList> CHECK_TEAM_MSGS{"check_team_msgs"};
// Carries FeatureRequest::FEATURES or FeatureRequest::ACTIVITIES.
inline constexpr Request<QString> OPEN_FEATURES{ChatEvent::SHOW_FEATRUES_EVENT.text};
inline constexpr Request<> OPEN_FEEDBACK{IMEvent::SHOW_SETTINGVIEW_FEEDBACK.text};
inline constexpr Request<std::shared_ptr<FeaturesVO>> OPEN_CARD{ChatEvent::SHOW_FEATRUES_DETAIL_EVENT.text};
// Sent when the merchant goes on from a help page to the feature itself. It is an event because the page closes first:
// a request from a screen that closes may be cancelled before it is sent.
inline constexpr Event<std::shared_ptr<FeaturesVO>> CHANGE_PAGE_EVENT{"change_page_event"};
}  // namespace TeamEvent

}  // namespace velmora

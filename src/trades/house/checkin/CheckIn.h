#pragma once

#include "desk/CheckInCalls.h"
#include "events/HouseEvents.h"
#include "model/PullDropListDataItem.h"
#include "screens/Page.h"

namespace velmora {

struct PastCheckIn : PullDropListDataItem {
  QString id, title;
  std::optional<qint64> time = {};
};

namespace HouseEvent {
inline constexpr Event<CommunityPtr> SHOW_REGISTRATION_RANK_EVENT{"show_registration_rank_event"};
inline constexpr Event<> SHOW_REGISTRATION_HISTORY_EVENT{"show_registration_history_event"};

// These three requests fill BrokerRegistrationManager. Wait for the answer to the first one before you send the others:
// their lists depend on it. The third one fails while the device's position is unknown.
inline constexpr ReadRequest<Nothing, GetStateResp> GET_BROKER_STATE_DATA{"get_broker_state_data"};
inline constexpr ReadRequest<Nothing, Nothing> GET_REGISTRATION_COMMUNITYS_DATA{"get_registration_community_data"};
inline constexpr ReadRequest<Nothing, Nothing> GET_REGISTRATION_NEAR_COMMUNITYS_DATA{
    "get_registration_near_community_data"};

inline constexpr ReadRequest<quint32, GetVilageRankResp> GET_COMMUNITYS_RANK_DATA{"get_community_rank_data"};
inline constexpr PageRequest<PastCheckIn> GET_REGISTRATION_HISTORY_DATA{"get_registration_history_data"};
}  // namespace HouseEvent

}  // namespace velmora

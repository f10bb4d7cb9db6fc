/*
 * Answers the check-in screens' requests by asking the sign service over the socket, or
 * checkInCalls for nearby communities. The broker's state and the lists of recent and nearby
 * communities are stored in known_, and the requester of a list merely learns that it is ready.
 * Rankings and history go straight to the requester and are not stored. The lists are marked with
 * the state known when they arrive, so the state should be loaded before them.
 */
#include "house/checkin/BrokerRegistrationModel.h"

#include "imsocket/IMSocket.h"
#include "imsocket/sign/ISign.h"
#include "runtime/Limits.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// Returns a copy of each community. In the copy, is_signed says whether the broker has checked in there today.
CommunityList communitiesOf(const QList<VilageInfo>& told, const GetStateResp* state) {
  // Without a state, each community counts as not checked in. At most limits::ROWS are taken, and
  // the copies can be changed without touching the answer.
  CommunityList communities;
  for (const VilageInfo& one : told.mid(0, limits::ROWS))
    communities.emplace_back(std::make_shared<VilageInfo>(one))->is_signed =
        state && state->signed_vilage_id.contains(one.vilage_id);
  return communities;
}

}  // namespace

BrokerRegistrationModel::BrokerRegistrationModel() {
  using namespace HouseEvent;
  serve(GET_BROKER_STATE_DATA, [this](auto answer) { loadState(answer); });
  serve(GET_REGISTRATION_COMMUNITYS_DATA, [this](auto answer) { loadRecent(answer); });
  serve(GET_REGISTRATION_NEAR_COMMUNITYS_DATA, [this](auto answer) { loadNearby(answer); });
  serve(GET_REGISTRATION_HISTORY_DATA, [this](const PageQuery<>& page, auto answer) { loadHistory(page, answer); });
  serve(GET_COMMUNITYS_RANK_DATA, [this](quint32 communityId, auto answer) {
    line_.ask<GetVilageRankResp>(IMSocket::sign(), &ISign::GetVilageRank, GetVilageRankReq{{}, communityId}, answer);
  });
}

void BrokerRegistrationModel::loadState(const Reply<GetStateResp>& answer) {
  state_.cancel();  // otherwise, a late answer to the previous request could replace the answer to this one
  // takingState() is called here, before the request goes out, and its result is applied when the
  // answer comes. The state is stored before the requester is told, so that it finds the new one.
  // A failure leaves the stored state alone and is passed on.
  const auto take = [answer, take = known_.takingState()](const auto& state) {
    if (state) take(*state);
    answer(state);
  };
  state_.ask<GetStateResp>(IMSocket::sign(), &ISign::getState, GetStateReq(), take);
}

void BrokerRegistrationModel::loadRecent(const Reply<Nothing>& answer) {
  line_.ask<GetLastVilageResp>(IMSocket::sign(), &ISign::GetLastVilage, GetLastVilageReq(),
                               [this, answer](const auto& latest) {
                                 if (!latest) return answer(latest.failure());
                                 // The state is read when the answer arrives, not when the request
                                 // is sent, so one that came in between is used. It may be null.
                                 const GetStateResp* const state = known_.brokerStateData().get();
                                 // Without a state, or with a day count of 0, the stored list
                                 // stays as it was. The requester is still told of success.
                                 if (state && state->sign_day_count > 0)
                                   known_.brokerRegistrationListData = communitiesOf(latest->vilage_info, state);
                                 answer(Nothing{});
                               });
}

void BrokerRegistrationModel::loadNearby(const Reply<Nothing>& answer) {
  checkInCalls->askNearby([this, answer](const Outcome<GetNearVilageResp>& near) {
    if (!near) return answer(near.failure());
    const GetStateResp* const state = known_.brokerStateData().get();
    known_.brokerNearListData = communitiesOf(near->vilage_infos, state);
    // After an interruption, the counts and ranks in the new list are set to 0, whatever the
    // server sent with the communities.
    if (state && state->is_interrupt)
      for (const CommunityPtr& community : known_.brokerNearListData) community->sign_count = community->rank = 0;
    answer(Nothing{});
  });
}

// Turns one page of the server's history into rows for a list. A history without entries gives an
// empty page, not a failure.
void BrokerRegistrationModel::loadHistory(const PageQuery<>& page, const Reply<Page<PastCheckIn>>& answer) {
  const GetSignHistoryReq request{{}, quint32(page.number), quint32(page.size)};
  line_.ask<GetSignHistoryResp>(IMSocket::sign(), &ISign::GetSignHistory, request, [answer](const auto& history) {
    if (!history) return answer(history.failure());
    Page<PastCheckIn> found;
    for (const SignInfo& info : history->sign_infos) {
      // `row` refers to the object that the pointer owns, not to the list's element.
      PastCheckIn& row = *found.rows.emplace_back(std::make_shared<PastCheckIn>());
      row.id = QString::number(info.vilage_id) + '@' + info.sign_time;
      row.title = info.vilage_name + " 签到";
      row.time = TimeShift::fromSeconds(info.sign_time);
    }
    answer(found);
  });
}

}  // namespace velmora

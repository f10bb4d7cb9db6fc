/*
 * Holds one shared record of the merchant's check-ins: the server's state, texts derived from it,
 * and the lists of communities. Answers from the server enter through takingState(), accepted
 * check-ins through noteCheckIn() and putFirst(). The texts are always updated before the new
 * counts are stored, because updateStateData() compares against the old ones. The end of the
 * session resets the state, lists, texts and flags.
 */
#include "desk/BrokerRegistrationManager.h"

#include "model/UserSession.h"

namespace velmora {

BrokerRegistrationManager& BrokerRegistrationManager::getInstance() {
  static auto* const instance = new BrokerRegistrationManager;
  return *instance;
}

BrokerRegistrationManager::BrokerRegistrationManager()
    : userGone_(UserSession::instance().onEnd([this] { forget(); })) {}

void BrokerRegistrationManager::forget() {
  state_ = nullptr;
  forgetLists();
  updateStateData(0, 0);
  breakFlag = showOperationsFlag = true;
}

// Null drops the state but leaves the texts and brokerStateFlag alone, so the screens keep showing
// the last known streak during a reload.
void BrokerRegistrationManager::setBrokerStateData(const std::shared_ptr<GetStateResp>& state) {
  if (state) updateStateData(state->sign_day_count, state->visit_count);
  state_ = state;
}

std::function<void(const GetStateResp&)> BrokerRegistrationManager::takingState() {
  // The counter is copied when the function is made. If it was 4 then and a check-in has made it
  // 5, the answer is dropped.
  return [this, checkIns = checkIns_](const GetStateResp& state) {
    if (checkIns == checkIns_) setBrokerStateData(std::make_shared<GetStateResp>(state));
  };
}

void BrokerRegistrationManager::updateStateData(quint32 dayCount, quint32 visitCount) {
  if (state_ && dayCount > 0 && dayCount == state_->sign_day_count && visitCount == state_->visit_count) return;
  brokerStateFlag = dayCount > 0;
  const auto number = [](quint32 count) { return QString("<font color='#0FB3EA'>%1</font>").arg(count); };
  brokerStateText = dayCount == 0 ? QString(NO_STREAK)
                                  : "您已连续签到" + number(dayCount) + "天，客户浏览了" + number(visitCount) + "次";
  brokerStateDeskText = dayCount == 0 ? QString(NO_STREAK_DESK)
                                      : "连续签到" + number(dayCount) + "天，客户浏览" + number(visitCount) + "次";
}

void BrokerRegistrationManager::noteCheckIn(quint32 communityId, const SignInResp& answer) {
  showOperationsFlag = false;
  // Counted even when no state is loaded, since a request for the state may be under way.
  ++checkIns_;
  if (!state_) return;
  updateStateData(answer.sign_day_count, state_->visit_count);
  state_->sign_day_count = answer.sign_day_count;
  state_->remain_sign_count = answer.remain_sign_count;
  if (!state_->signed_vilage_id.contains(communityId)) state_->signed_vilage_id.append(communityId);
}

CommunityList BrokerRegistrationManager::nearbyBesideRecent() const {
  CommunityList nearby = brokerNearListData;
  // Works on a copy, so brokerNearListData keeps the communities that are left out here.
  std::erase_if(nearby, [this](const CommunityPtr& one) {
    return std::ranges::count(brokerRegistrationListData, one->vilage_id, &VilageInfo::vilage_id) > 0;
  });
  return nearby;
}

void BrokerRegistrationManager::putFirst(const CommunityPtr& community) {
  constexpr size_t MOST_RECENT = 3;
  const auto isIt = [&](const CommunityPtr& one) { return one->vilage_id == community->vilage_id; };
  CommunityList& recent = brokerRegistrationListData;
  // Only a new community costs an old one its place: adding D to A, B, C gives D, A, B, while
  // adding B gives B, A, C. The minimum keeps resize() from filling a shorter list with null
  // pointers.
  if (std::erase_if(recent, isIt) == 0) recent.resize(std::min(recent.size(), MOST_RECENT - 1));
  recent.insert(recent.begin(), community);
  // Replace the old record in the nearby list, too: the screen may show this community there later.
  std::ranges::replace_if(brokerNearListData, isIt, community);
}

void BrokerRegistrationManager::forgetLists() {
  brokerRegistrationListData.clear();
  brokerNearListData.clear();
}

}  // namespace velmora

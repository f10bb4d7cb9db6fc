#pragma once

#include <QtCore/QProperty>
#include <functional>

#include "imsocket/sign/SignItems.h"
#include "runtime/Subscription.h"

namespace velmora {

using CommunityPtr = std::shared_ptr<VilageInfo>;
using CommunityList = std::vector<CommunityPtr>;

// Keeps what the app knows about the merchant's check-ins at communities (housing estates), until the merchant's
// session ends. The check-in screens show it, and so does the desk, the first tab of the main screen.
class BrokerRegistrationManager {
 public:
  static constexpr char NO_STREAK_DESK[] = "连续签到，上户更快！";
  static constexpr char NO_STREAK[] = "您还没有签到记录，赶快签到！";

  static BrokerRegistrationManager& getInstance();

  // Returns the merchant's check-in state at the server; null until it is loaded. The check-in screen resets the state
  // to null each time before loading it again.
  const std::shared_ptr<GetStateResp>& brokerStateData() const { return state_; }
  void setBrokerStateData(const std::shared_ptr<GetStateResp>& state);
  // Returns the function that stores the answer to a request for the check-in state. Call takingState() right before
  // sending the request: if the merchant checks in before the answer comes, the answer is outdated and ignored.
  std::function<void(const GetStateResp&)> takingState();
  // Updates the texts and the flag below that tell about the merchant's streak of check-ins, such as brokerStateText.
  // Call it before the new counts are stored in the state: if the state has them already, the texts stay as they are.
  void updateStateData(quint32 dayCount, quint32 visitCount);
  // Call it when the server has accepted a check-in at this community.
  void noteCheckIn(quint32 communityId, const SignInResp& answer);

  // The communities that the check-in screen lists: those of the latest check-ins, newest first, and those nearby. Only
  // that screen loads them.
  CommunityList brokerRegistrationListData;
  CommunityList brokerNearListData;
  CommunityList nearbyBesideRecent() const;
  // Moves the community to the top of brokerRegistrationListData. If it is new there, the oldest ones are dropped, so
  // that at most three communities remain.
  void putFirst(const CommunityPtr& community);
  void forgetLists();

  QProperty<QString> brokerStateDeskText{NO_STREAK_DESK};  // a shorter form of brokerStateText; both contain markup
  QProperty<QString> brokerStateText{NO_STREAK};
  QProperty<bool> brokerStateFlag;  // whether the broker has a current streak of daily check-ins

  bool breakFlag = true;           // whether to tell the merchant if their streak is broken: false once told
  bool showOperationsFlag = true;  // whether the desk may ask the merchant to check in; false once asked or checked in

 private:
  BrokerRegistrationManager();
  void forget();

  std::shared_ptr<GetStateResp> state_;
  int checkIns_ = 0;
  Subscription userGone_;
};

}  // namespace velmora

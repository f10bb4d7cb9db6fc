#pragma once

#include <QtCore/QProperty>
#include <functional>

#include "imsocket/sign/SignItems.h"
#include "runtime/Subscription.h"

namespace velmora {

using CommunityPtr = std::shared_ptr<VilageInfo>;
using CommunityList = std::vector<CommunityPtr>;

// What the app knows of the merchant's check-ins at communities, and how the desks and the check-in screen tell it. It
// is forgotten with the user.
class BrokerRegistrationManager {
 public:
  static constexpr char NO_STREAK_DESK[] = "连续签到，上户更快！";
  static constexpr char NO_STREAK[] = "您还没有签到记录，赶快签到！";

  static BrokerRegistrationManager& getInstance();

  // As the server last told it; null until then.
  const std::shared_ptr<GetStateResp>& brokerStateData() const { return state_; }
  void setBrokerStateData(const std::shared_ptr<GetStateResp>& state);
  // For a question that goes out now: its answer counts no more once he has checked in.
  std::function<void(const GetStateResp&)> takingState();
  // Words the texts anew when the counts differ from those of the state.
  void updateStateData(quint32 dayCount, quint32 visitCount);
  // The server has taken a check-in there.
  void noteCheckIn(quint32 communityId, const SignInResp& answer);

  CommunityList brokerRegistrationListData;  // of the latest check-ins, the newest first
  CommunityList brokerNearListData;          // around the broker
  CommunityList nearbyBesideRecent() const;
  // To the top of the recent ones. If it is new among them, the oldest make room.
  void putFirst(const CommunityPtr& community);
  void forgetLists();

  QProperty<QString> brokerStateDeskText{NO_STREAK_DESK};  // marked up, like the other one
  QProperty<QString> brokerStateText{NO_STREAK};
  QProperty<bool> brokerStateFlag;  // there is a streak

  bool breakFlag = true;           // the user has not yet been told that the streak was broken
  bool showOperationsFlag = true;  // a desk may still offer to check in

 private:
  BrokerRegistrationManager();
  void forget();

  std::shared_ptr<GetStateResp> state_;
  int checkIns_ = 0;
  Subscription userGone_;
};

}  // namespace velmora

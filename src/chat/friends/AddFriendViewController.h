#pragma once

#include "chat/friends/FriendManager.h"
#include "model/VipUserInfo.h"
#include "ui/component/IMController.h"

namespace velmora {

// Takes the merchant from a user, whom he has searched for or knows by uid, to the request that this user's friend
// level asks for.
class AddFriendViewController : public IMController {
 public:
  static constexpr char SEARCH_CONTROLLER[] = "friendSearchController";

  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<FriendManager> friendManager;

  void showAddFriendView();
  void addFriendByUid(const QString& uid);

 private:
  using Contact = std::shared_ptr<Friend>;
  void befriend(const Contact& user);
  void askForNote(const Contact& user);
  void send(const FriendWish& wish);
  void ended(const FriendWish& wish, bool isKnown, const ChangeEnd& end);

  ChangeWatchPtr sending_;  // the last request
  QString sought_;          // whom he adds by uid, until that one's profile is there
  FriendWish unsent_;       // that did not get through
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    sending_.reset();
    unsent_ = {};
  });
};

}  // namespace velmora

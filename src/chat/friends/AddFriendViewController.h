#pragma once

#include "chat/friends/FriendManager.h"
#include "model/VipUserInfo.h"
#include "ui/component/IMController.h"

namespace velmora {

// Opens the search for users, and sends them friend requests. Some users require a note with the request, others accept
// no requests.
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

  ChangeWatchPtr sending_;  // waits for the end of the last request
  QString sought_;          // uid of the user to add, until the profile has arrived
  FriendWish unsent_;       // the last request, unless it has succeeded; its note is filled in at the next try
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    sending_.reset();
    unsent_ = {};
  });
};

}  // namespace velmora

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

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<FriendManager> friendManager;

  void showAddFriendView();
  void addFriendByUid(const QString& uid);
  // Somebody has become a contact.
  void addFriendResp(const std::shared_ptr<Friend>& contact, const std::optional<bool>& show);

 private:
  using Contact = std::shared_ptr<Friend>;
  struct Note {
    QString uid, text;
  };

  void befriend(const Contact& user);
  void askForNote(const Contact& user);
  void send(const Note& note);

  QString target_;  // the uid of him to whom a request is on its way
  Note unsent_;     // the last that did not get through
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    target_.clear();
    unsent_ = {};
  });
};

}  // namespace velmora

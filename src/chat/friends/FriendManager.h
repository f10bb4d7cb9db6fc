#pragma once

#include "contacts/NoticeKeeper.h"
#include "contacts/UserEventManager.h"
#include "services/calls/LineCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// A request to become somebody's friend.
struct FriendWish {
  QString uid, note;
  bool operator==(const FriendWish&) const = default;
};

namespace FriendEvent {
inline constexpr Change<FriendWish> ADD{"request_friend", "添加好友"};
}

// The exchange of friend requests. It files a person only once the server has agreed, and makes a system message of
// each request and answer that comes. Its failures have words for the merchant.
class FriendManager : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserEventManager> userEventManager;

  void onCreated() override;
  void startFriendListener();

  // Both give a record of its own, with the user's friend level.
  void friendFind(const QString& account, const Reply<Contact>& reply);
  void lookUp(const QString& uid, const Reply<Contact>& reply);
  // For a change: answers with a FriendAddAckVal. The reason goes with a refusal only.
  void agreeAddFriend(const QString& uid, int ackVal, const QString& reason, const Reply<Nothing>& reply);

 private:
  using Message = std::shared_ptr<SystemMessage>;

  void addFriend(const FriendWish& wish, const Reply<Nothing>& reply);
  void onRequest(const SocketDataAgent& agent);
  void onAnswer(const SocketDataAgent& agent);
  void file(const QString& uid, int group);
  void keep(const Message& message);
  [[nodiscard]] bool store(const Message& message);
  void fetchName(const Message& message, bool isNews = false);
  void tellHub();

  LineCalls line_;
  NoticeKeeper notices_;
};

}  // namespace velmora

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

// Sends friend requests, and answers those of other users. Requests and answers that arrive are stored as system
// messages. If the server refuses something for a known reason, the Failure contains a text for the merchant.
class FriendManager : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<UserEventManager> userEventManager;

  void onCreated() override;
  void startFriendListener();

  // Both functions fetch a user's profile, and reply with a new record, even if the user is a contact already. Its
  // friendLevel says whether the user accepts friend requests.
  void friendFind(const QString& account, const Reply<Contact>& reply);
  void lookUp(const QString& uid, const Reply<Contact>& reply);
  // Answers a friend request with a FriendAddAckVal; `reason` is sent only with a refusal. Call it only from a Change
  // (services/changes), which waits long enough for the server's reply.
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

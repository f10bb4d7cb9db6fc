#pragma once

#include "chat/friends/FriendManager.h"
#include "chat/system/SystemMessageEvents.h"

namespace velmora {

// Handles the stored system messages: marks them as seen or read, answers them, and deletes them.
class SystemMessageModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<FriendManager> friendManager;

  void onCreated() override;
  void onRequestTaken(const FriendWish& wish, Nothing);

 private:
  using Message = std::shared_ptr<SystemMessage>;

  std::shared_ptr<ListOf<SystemMessage>> see();
  void open(const Message& message);
  void remove(const Message& message);

  std::weak_ptr<SystemMessage> adding_;  // the message whose sender the merchant is adding as a friend
};

}  // namespace velmora

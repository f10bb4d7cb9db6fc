#pragma once

#include "contacts/UserEventManager.h"

namespace velmora {

struct FriendDataToSimpleFriend {
  static std::shared_ptr<SimpleFriend> getSimpleFriend(const QueryUserInfo& info);
};

// Fetches the profiles of visitors and other strangers, and caches them until the user logs out.
class FriendTempInfoManager : public AbstractLogicModel {
 public:
  using People = std::vector<std::shared_ptr<SimpleFriend>>;

  std::shared_ptr<UserEventManager> userEventManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void queryUserTempInfo(const QStringList& uids, std::function<void(const People&)> callback);
  // Returns the cached profiles of these people, in the order in which they were fetched.
  People getTempInfo(const QStringList& uids) const;
  // Returns the contact with this uid; null if the user is unknown. A user of whom only a profile is cached is first
  // added to the contacts, as a stranger.
  std::shared_ptr<Friend> contactOf(const QString& uid);
  // Like contactOf(), but fetches the profile of an unknown user from the server. Use it after a tap: unlike
  // queryUserTempInfo(), it also reports a failure.
  void find(const QString& uid, const Reply<std::shared_ptr<Friend>>& reply);

 private:
  LineCalls line_;
};

}  // namespace velmora

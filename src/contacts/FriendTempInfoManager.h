#pragma once

#include "contacts/UserEventManager.h"

namespace velmora {

struct FriendDataToSimpleFriend {
  static std::shared_ptr<SimpleFriend> getSimpleFriend(const QueryUserInfo& info);
};

// Fetches the profiles of people who are no contacts, and remembers them while the user is logged in.
class FriendTempInfoManager : public AbstractLogicModel {
 public:
  using People = std::vector<std::shared_ptr<SimpleFriend>>;

  std::shared_ptr<UserEventManager> userEventManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void queryUserTempInfo(const QStringList& uids, std::function<void(const People&)> callback);
  // Those of them who are known, in the order in which they were fetched.
  People getTempInfo(const QStringList& uids) const;
  // One of whom only the profile is known joins the strangers. Null without either.
  std::shared_ptr<Friend> contactOf(const QString& uid);
  // The same, but the server is asked about somebody who is not known yet: once, for a tap that waits for it.
  void find(const QString& uid, const Reply<std::shared_ptr<Friend>>& reply);

 private:
  LineCalls line_;
};

}  // namespace velmora

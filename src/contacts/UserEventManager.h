#pragma once

#include <deque>

#include "contacts/UserInfoManager.h"
#include "imsocket/msg/MsgItems.h"
#include "imsocket/user/ProfileItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// profileQuery() makes the request for the profiles of `people`. takeProfile() copies a received profile into a
// contact.
UserQueryReq profileQuery(const QList<QueryUserInfo>& people);
void takeProfile(Friend& contact, const QueryUserInfo& profile);

// Keeps the contacts in step with the server: listens for changes, and fetches the profiles of new people.
class UserEventManager : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Message = std::shared_ptr<SystemMessage>;
  using Infos = QList<QueryUserInfo>;
  using Profiles = std::function<void(const Infos& infos)>;

  static constexpr int TRIES = 3;            // a query is dropped after this many failures while the user is online
  static constexpr int LINE_BACK_MS = 6000;  // while the user is offline, a failed query is repeated after this time

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;

  void startUserListener();
  // Call it for a message from somebody who is not a contact. Adds the sender to the contacts, as a stranger. Calls
  // `callback` when the sender's profile has arrived, but not if it cannot be fetched.
  void recvStrangerMsg(const MsgSendNotify& notify, std::function<void(const MsgSendNotify&)> callback = {});
  // Fetches the profile of a contact and updates the contact. Calls `callback` only if that succeeds.
  void userQueryFroUid(const Contact& contact, std::function<void()> callback = {});
  // Fetches the name of a system message's sender, and stores it in the message's `showname`. Calls `callback` even if
  // the name was not found.
  void userQueryForSysmsgAndCallBack(const Message& message, std::function<void(const Message&)> callback);
  // Sends the server the user's presence on this device.
  void alterStatue(int status);
  // Fetches the profiles of these users, after all earlier queries. `callback` receives the profiles that were found.
  // It is not called if `uids` is empty, or if the query fails three times.
  void queryFriendInfo(const QStringList& uids, Profiles callback);

 private:
  struct Query {
    QStringList uids;
    Profiles callback;
    int tries = 0;
  };
  using Ask = std::shared_ptr<Query>;
  using Found = Outcome<UserQueryResp>;

  void onChange(const SocketDataAgent& agent);
  void onSelfChange(const SocketDataAgent& agent);
  void query(const QStringList& uids, const Reply<UserQueryResp>& reply);
  void askNext();
  void tryAgain();
  void settle(const Infos& infos);

  LineCalls line_;
  std::deque<Ask> queue_;  // the first query is under way, or waits to be repeated
  Timer lineBack_;
  Subscription userGone_;
};

}  // namespace velmora

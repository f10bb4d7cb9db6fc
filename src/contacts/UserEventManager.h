#pragma once

#include <deque>

#include "contacts/UserInfoManager.h"
#include "imsocket/msg/MsgItems.h"
#include "imsocket/user/ProfileItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// A question for what the contacts keep of these people's profiles, and how a contact takes it over.
UserQueryReq profileQuery(const QList<QueryUserInfo>& people);
void takeProfile(Friend& contact, const QueryUserInfo& profile);

// Keeps the contacts as the server knows them: it hears of changes, and fetches the profiles of people who turn up.
class UserEventManager : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Message = std::shared_ptr<SystemMessage>;
  using Infos = QList<QueryUserInfo>;
  using Profiles = std::function<void(const Infos& infos)>;

  static constexpr int TRIES = 3;            // for one query, while he is online
  static constexpr int LINE_BACK_MS = 6000;  // so often it is asked again until the line is back

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;

  void startUserListener();
  // A message from somebody who is no contact: he becomes one of the strangers. The callback hears once his profile is
  // there.
  void recvStrangerMsg(const MsgSendNotify& notify, std::function<void(const MsgSendNotify&)> callback = {});
  // Fetches the profile of a contact and takes it over.
  void userQueryFroUid(const Contact& contact, std::function<void()> callback = {});
  // Fills in the name of the one whom a system message comes from.
  void userQueryForSysmsgAndCallBack(const Message& message, std::function<void(const Message&)> callback);
  // The user's presence on this device.
  void alterStatue(int status);
  // One query after the other. The callback hears what was found, perhaps not everybody; nothing when three tries
  // failed.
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
  std::deque<Ask> queue_;  // the head is asked for
  Timer lineBack_;
  Subscription userGone_;
};

}  // namespace velmora

#pragma once

#include "contacts/FriendPages.h"
#include "contacts/UserInfoManager.h"
#include "imsocket/user/ProfileItems.h"
#include "model/AbstractHandleModel.h"
#include "model/UserLoginPanelData.h"
#include "platform/DeviceEvents.h"
#include "shell/session/LoginManager.h"

namespace velmora {

// Brings the contacts up to date after a login and starts what runs while somebody is logged in, one step for each
// request of the main screen (see PostLoginLoad). The request's data is how often the step was tried before: a step
// that fails asks to be tried again, and at the last try goes on with what is stored.
class MainInterfaceModel : public AbstractHandleModel {
 public:
  static constexpr int LAST_TRY = 3;
  static constexpr int LOCATION_MS = 1'800'000;
  static constexpr int STORED_AT_ONCE = 250;  // contacts

  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  void setLoginPanelData(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect);

 private:
  using Contacts = UserInfoManager::Contacts;
  // One try of a step.
  struct Step {
    int triedBefore;
    Answer<Nothing> answer;

    void done() const { answer(Nothing{}); }
  };
  // What is asked for after one login. What comes for an earlier one is not heard.
  struct Run {
    LineCalls line;
    FriendPages friendPages;
    QHash<QString, QVariantList> storedRows;  // by uid
  };

  // What the server has of one of the lists.
  struct ServerList {
    bool known = false;  // it was fetched as a whole
    QList<FriendListDataItem> items;
  };

  void getStoredTeams(const Step& step);
  void getStoredFriends(const Step& step);
  void getStoredTimestamps(const Step& step);
  void getStoredContacts(const Step& step);
  void getStoredSystemMessages(const Step& step);
  void getTimestamp(const Step& step);
  void getTeam(const Step& step);
  void getFriends(const Step& step);
  void getBlock(const Step& step);
  void checkLists(const Step& step);
  void getFriendInfo(const Step& step);
  void getRecommend(const Step& step);
  void startLocation(const Step& step);
  void getTeamInfo(const Step& step);

  void failed(const Step& step, const std::function<void()>& fallback = {});
  void announce();
  void setFriendTeamHandler(const QList<TeamInfo>& teams);
  void createFixedTeams();
  void mergeContacts();
  void takeProfiles(const QList<QueryUserInfo>& infos);
  void storeProfiles();
  void onLocation(AndLocationEvent& event);
  void stopLocation();
  void forget();

  std::shared_ptr<UserLoginPanelData> loginData;
  bool isReconnect = false;
  Contacts sqlTeamData, sqlFriendData, sqlBlockArray;  // as stored; the black list by itself
  TimestampData oldTimestamp, newTimestamp;            // the stored ones, and the server's
  ServerList friendList_, blockList_;
  QList<QueryUserInfo> updataFriendArray;  // whose profiles are wanted
  Contacts unstored_;                      // a later login goes on with them
  Timer storing_;
  std::unique_ptr<Run> run_ = std::make_unique<Run>();
  Subscription userGone_;
};

}  // namespace velmora

#pragma once

#include "contacts/FriendPages.h"
#include "contacts/UserInfoManager.h"
#include "imsocket/user/ProfileItems.h"
#include "model/AbstractHandleModel.h"
#include "model/UserLoginPanelData.h"
#include "platform/DeviceEvents.h"
#include "shell/session/LoginManager.h"

namespace velmora {

// Loads what the main screen needs after a login, and starts what runs while somebody is logged in. What is stored
// comes first: then everybody can listen, and his customers' messages need not wait for the contacts that the server
// tells.
class MainInterfaceModel : public AbstractHandleModel {
 public:
  static constexpr int LOCATION_MS = 1'800'000;
  static constexpr int STORED_AT_ONCE = 250;  // contacts

  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  void setLoginPanelData(const std::shared_ptr<UserLoginPanelData>&, bool reconnect) { isReconnect = reconnect; }
  // The contacts are here.
  void announce();
  // How many customers may be recommended to him, and how many were today.
  void getRecommend();
  // The login may have got no answer.
  void settingsOpened() {
    if (!userInfo->recommendInfo) getRecommend();
  }

 private:
  using Contacts = UserInfoManager::Contacts;
  // What is asked for after one login. What comes for an earlier one is not heard.
  struct Run {
    Answer<Nothing> answer;
    LineCalls line;
    FriendPages friendPages;
    QHash<QString, QVariantList> storedRows;  // by uid
    int listsUnderWay = 0;
  };

  // What the server has of one of the lists.
  struct ServerList {
    bool known = false;  // it was fetched as a whole
    QList<FriendListDataItem> items;
  };

  void load(const Answer<Nothing>& answer);
  void takeStored();
  void startLocation();
  void getLists();
  void getTeams();
  void getFriends();
  void getBlock();
  void listEnded();
  void takeTeams(const QList<TeamInfo>& teams);
  void mergeContacts();
  void getProfiles(const QList<QueryUserInfo>& wanted);
  void takeProfiles(const QList<QueryUserInfo>& infos);
  void storeProfiles();
  void getTeamNotice();
  void onLocation(AndLocationEvent& event);

  bool isReconnect = false;
  TimestampData oldTimestamp, newTimestamp;  // the stored ones, and the server's
  ServerList friendList_, blockList_;
  Contacts unstored_;  // a later login goes on with them
  Timer storing_;
  std::unique_ptr<Run> run_;
  Subscription userGone_;
};

}  // namespace velmora

#pragma once

#include "contacts/FriendPages.h"
#include "contacts/UserInfoManager.h"
#include "imsocket/user/ProfileItems.h"
#include "model/AbstractHandleModel.h"
#include "model/UserLoginPanelData.h"
#include "platform/DeviceEvents.h"
#include "shell/session/LoginManager.h"

namespace velmora {

// Loads the merchant's contacts and chats after a login. The contacts that are stored on the device come first, so that
// messages can be received before the server has sent its lists. Also reports the merchant's position to the server.
class MainInterfaceModel : public AbstractHandleModel {
 public:
  static constexpr int LOCATION_MS = 1'800'000;
  static constexpr int STORED_AT_ONCE = 250;  // how many contacts storeProfiles() stores in one call

  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  void setLoginPanelData(const std::shared_ptr<UserLoginPanelData>&, bool reconnect) { isReconnect = reconnect; }
  // Broadcasts that the contacts are in memory, and reports how long the login took.
  void announce();
  // Requests how many customers the server recommends to the merchant per day at most, and today's number so far.
  void getRecommend();
  // Call it when the settings are opened: repeats getRecommend() if it has had no answer since the login.
  void settingsOpened() {
    if (!userInfo->recommendInfo) getRecommend();
  }

 private:
  using Contacts = UserInfoManager::Contacts;
  // The requests after one login. Answers to those of an earlier login are ignored.
  struct Run {
    Answer<Nothing> answer;
    LineCalls line;
    FriendPages friendPages;
    QHash<QString, QVariantList> storedRows;  // the contacts as the database has them, by uid
    int listsUnderWay = 0;
  };

  // One of the server's lists of contacts.
  struct ServerList {
    bool known = false;  // it was loaded completely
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
  TimestampData oldTimestamp, newTimestamp;  // versions of the contact lists: as stored, and on the server
  ServerList friendList_, blockList_;
  Contacts unstored_;  // contacts still to be stored; kept over a reconnection
  Timer storing_;
  std::unique_ptr<Run> run_;
  Subscription userGone_;
};

}  // namespace velmora

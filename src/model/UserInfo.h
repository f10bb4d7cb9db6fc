#pragma once

#include "model/BaseIdentityChoose.h"
#include "model/Friend.h"
#include "model/SystemMessage.h"
#include "mvc/BeanBase.h"

namespace velmora {

// Whether the site recommends customers to the merchant, and how many, as last received from the user service. Despite
// its name, `remaincounts` is the number of customers recommended today; `maxcounts` is the limit per day.
struct RecommendState {
  bool vipstate = false;
  bool brokerstate = false;  // the merchant is a broker who gets customers recommended
  int remaincounts = 0;
  int maxcounts = 0;
  int timestep = 0;
  QString timestamp;
};

// The merchant who is logged in, and the merchant's contacts. There is only one such record. Models get it from their
// configuration, all other code from getInstance().
class UserInfo : public AbstractModel {
 public:
  enum Presence : int { ONLINE = 1, INVISIBLE = 4, OFFLINE = 5 };

  static UserInfo& getInstance();

  // `isOnline`: whether the merchant is logged in and connected to the IM server. `imLogin`: whether some models refuse
  // all requests while the merchant is offline; always false in the app, since only tests set it to true.
  inline static bool isOnline = false;
  inline static bool imLogin = false;

  bool hasLoginView = true;  // set, but never read: UserLoginPanelData::hasLoginView decides how the app starts
  QProperty<int> industryId{BaseIdentityChooseType::DEFAULT};
  QString account;
  QString password;  // kept in memory only; sent by a reconnection and by MemberPosts::mark()
  QString selfUid;
  QString nickName;
  QString realName;
  QProperty<int> status;
  // The presence to restore after a lost connection: the last status that was not OFFLINE.
  int outStatus = 0;
  QString signature;
  int isHonestBroker = 0;

  // The merchant's contacts (`friendData`) and their groups (`teamData`). `friendMap` gives a contact's index by the
  // uid, `teamMap` a group's index by its id. UserInfoManager keeps both maps up to date.
  ListOf<Friend> teamData;
  QHash<int, int> teamMap;
  ListOf<Friend> friendData;
  QHash<QString, int> friendMap;
  // The lists that the screens show: the contact list with its open groups, the recent contacts, and the system
  // messages, newest first.
  const std::shared_ptr<ListOf<Friend>> friendListData = std::make_shared<ListOf<Friend>>();
  const std::shared_ptr<ListOf<Friend>> RecentContactsListData = std::make_shared<ListOf<Friend>>();
  const std::shared_ptr<ListOf<SystemMessage>> systemMsgListData = std::make_shared<ListOf<SystemMessage>>();
  ListOf<SimpleFriend> friendTempInfo;

  // 1 on, -1 off, 0 until the user's settings are loaded.
  int soundSwitch = 0;
  int vibrateSwitch = 0;
  int footprintTip = 0;
  QString isnotdisturb;  // quiet hours, such as "1|22:00|08:00"; "-1|22:00|08:00" if they are off

  qint64 yesterdayNews = 0;
  qint64 yesterdayPageView = 0;
  QString chatViewStatus = "text";  // the input mode in which the last chat window was closed; the next one opens in it
  std::shared_ptr<RecommendState> recommendInfo;
  bool isInLogin = true;

  bool isOffline() const { return isOffline_; }
  void setIsOffline(bool offline);

 private:
  bool isOffline_ = true;
  QPropertyNotifier remember_ = status.addNotifier([this] {
    if (status != OFFLINE) outStatus = status;
  });
};

}  // namespace velmora

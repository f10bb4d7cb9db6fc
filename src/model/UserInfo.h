#pragma once

#include "model/BaseIdentityChoose.h"
#include "model/Friend.h"
#include "model/SystemMessage.h"
#include "mvc/BeanBase.h"

namespace velmora {

// The user's customer-recommendation settings, as the user service last told them.
struct RecommendState {
  bool vipstate = false;
  bool brokerstate = false;  // takes part in the recommendations
  int remaincounts = 0;
  int maxcounts = 0;
  int timestep = 0;
  QString timestamp;
};

// The merchant who is logged in, with the contacts. The login layer fills and clears it; nearly everybody reads it.
// Beans are given it by the container, others ask getInstance() for the same record.
class UserInfo : public AbstractModel {
 public:
  enum Presence : int { ONLINE = 1, INVISIBLE = 4, OFFLINE = 5 };

  static UserInfo& getInstance();

  // What the offline filter of the feature models asks.
  inline static bool isOnline = false;
  inline static bool imLogin = false;

  bool hasLoginView = true;  // the login screen must be shown instead of logging in by itself
  QProperty<int> industryId{BaseIdentityChooseType::DEFAULT};
  QString account;
  QString password;  // in memory only: a reconnection logs in with it
  QString selfUid;
  QString nickName;
  QString realName;
  QProperty<int> status;
  // The presence to come back with after the connection was lost: the last status that was not OFFLINE.
  int outStatus = 0;
  QString signature;
  int isHonestBroker = 0;

  // The group rows in their order, and every contact record. The maps lead from a group's id and from a contact's uid
  // to its index, and are built anew after each change of the lists.
  ListOf<Friend> teamData;
  QHash<int, int> teamMap;
  ListOf<Friend> friendData;
  QHash<QString, int> friendMap;
  // What the screens show: the contact list with its open groups, the recent contacts and the system messages, newest
  // first.
  const std::shared_ptr<ListOf<Friend>> friendListData = std::make_shared<ListOf<Friend>>();
  const std::shared_ptr<ListOf<Friend>> RecentContactsListData = std::make_shared<ListOf<Friend>>();
  const std::shared_ptr<ListOf<SystemMessage>> systemMsgListData = std::make_shared<ListOf<SystemMessage>>();
  ListOf<SimpleFriend> friendTempInfo;

  // 1 on, -1 off, 0 until the user's settings are loaded.
  int soundSwitch = 0;
  int vibrateSwitch = 0;
  int footprintTip = 0;
  QString isnotdisturb;  // quiet hours: "1|22:00|08:00", or with -1 in front when they are off

  qint64 yesterdayNews = 0;
  qint64 yesterdayPageView = 0;
  QString chatViewStatus = "text";  // how the last chat window was left: a new one opens so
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

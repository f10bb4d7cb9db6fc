#pragma once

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

  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<LoginManager> loginManager;
  std::shared_ptr<UserInfo> userInfo;

  void onCreated() override;
  void setLoginPanelData(const std::shared_ptr<UserLoginPanelData>& data, bool reconnect);

 protected:
  void req(const HandleTokenPtr& token) override;

 private:
  using Contacts = UserInfoManager::Contacts;
  using Step = void (MainInterfaceModel::*)(const HandleTokenPtr&);
  struct Run : Owner {};

  // What the server has of one of the lists.
  struct ServerList {
    bool known = false;  // it was fetched as a whole
    QList<FriendListDataItem> items;
  };

  static const QHash<QString, Step>& steps();
  void getStoredTeams(const HandleTokenPtr& token);
  void getStoredFriends(const HandleTokenPtr& token);
  void getStoredTimestamps(const HandleTokenPtr& token);
  void getStoredContacts(const HandleTokenPtr& token);
  void getStoredSystemMessages(const HandleTokenPtr& token);
  void getTimestamp(const HandleTokenPtr& token);
  void getTeam(const HandleTokenPtr& token);
  void getFriends(const HandleTokenPtr& token);
  void getFriendPage(const HandleTokenPtr& token, int page);
  void getBlock(const HandleTokenPtr& token);
  void getFriendInfo(const HandleTokenPtr& token);
  void getRecommend(const HandleTokenPtr& token);
  void startLocation(const HandleTokenPtr& token);
  void getTeamInfo(const HandleTokenPtr& token);

  // An answer for the step of this run: what comes for an earlier one is dropped.
  template <class Function>
  auto answer(Function function) const {
    return run_->bound(std::move(function));
  }
  void failed(const HandleTokenPtr& token, const std::function<void()>& fallback = {});
  void announce();
  void setFriendTeamHandler(const QList<TeamInfo>& teams);
  void createFixedTeams();
  void mergeContacts();
  void takeProfiles(const QList<QueryUserInfo>& infos);
  void onLocation(AndLocationEvent& event);
  void stopLocation();
  void forget();

  std::shared_ptr<UserLoginPanelData> loginData;
  bool isReconnect = false;
  Contacts sqlTeamData, sqlFriendData, sqlBlockArray;  // as stored; the black list by itself
  TimestampData oldTimestamp, newTimestamp;            // the stored ones, and the server's
  ServerList friendList_, blockList_;
  QList<QueryUserInfo> updataFriendArray;  // whose profiles are wanted
  std::unique_ptr<Run> run_ = std::make_unique<Run>();
  Subscription userGone_;
};

}  // namespace velmora

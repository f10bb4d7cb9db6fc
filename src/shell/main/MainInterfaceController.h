#pragma once

#include "contacts/UserInfoManager.h"
#include "model/VipUserInfo.h"
#include "model/ZPUserInfo.h"
#include "shell/main/MainInterface.h"
#include "shell/main/MainTabs.h"
#include "shell/mipush/MipushReceiveModel.h"
#include "ui/component/IMController.h"

namespace velmora {

// Builds the main screen with the tabs of the merchant, tells the modules which of them is selected, and lets them
// select one.
class MainInterfaceController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<MipushReceiveModel> mipushReceiveModel;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void showMainInterface();
  // Once he is on it and does nothing there, other memberships bring their tabs and rows.
  void followMembership();
  // The contacts are there: a push message or a notification that was tapped can be opened now.
  void changeTab();
  // The login form takes the place of the main screen: what is tapped must wait.
  void holdTaps();
  void setTab(const QString& name, const std::optional<int>& subTab, const std::optional<bool>& popToFirst);
  // The dot of the message tab also stays while anything is unread.
  void setTabFlag(const QString& name, bool on);
  // The user has read what this contact wrote.
  void readNewsMessageHandler(const std::shared_ptr<Friend>& contact);
  void queryMainInterfaceState(const std::function<void(bool, int)>& callback);
  void showDeskViewGuide(const QString& className);
  void checkMiPush(const QString& from, const QString& type);

 private:
  std::shared_ptr<MainInterface> screen() const { return navigator().getViewByClass<MainInterface>(); }
  bool isInFront(const MainInterface& screen) const;
  void layTabs(MainInterface& screen);
  void setDefaultReplies(bool recruiter);
  void onCreated(EventObject&);
  void onCurrent(EventObject&);
  void onTab(EventObject&);
  void showUnread();

  std::span<const MainTab> tabs_;
  QList<int> memberships_;                 // that they were built for
  bool created_ = false, loaded_ = false;  // the present screen, and the contacts behind it
  bool tradeHasNews_ = false;              // for the message tab
  std::vector<QPropertyNotifier> counters_;
};

}  // namespace velmora

#pragma once

#include "contacts/UserInfoManager.h"
#include "model/VipUserInfo.h"
#include "model/ZPUserInfo.h"
#include "shell/main/MainInterface.h"
#include "shell/main/MainTabs.h"
#include "shell/mipush/MipushReceiveModel.h"
#include "ui/component/IMController.h"

namespace velmora {

// Builds the main screen with the merchant's tabs, tells the modules which tab is selected, and lets them select a tab.
class MainInterfaceController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<MipushReceiveModel> mipushReceiveModel;
  std::shared_ptr<NotificationExtentionManager> notificationManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

  void showMainInterface();
  // Rebuilds the tabs if the memberships have changed, once the merchant is on the main screen and not busy.
  void followMembership();
  // Call it when the contacts have been loaded. Opens the push message or notification that the merchant has tapped
  // before that. Then selects the first tab, if no tab is selected and no other screen is open.
  void changeTab();
  // Call it when the login form replaces or covers the main screen: taps on notifications wait for the next login.
  void holdTaps();
  void setTab(const QString& name, const std::optional<int>& subTab, const std::optional<bool>& popToFirst);
  // Shows or hides the dot of a tab. The message tab keeps its dot while there are unread messages.
  void setTabFlag(const QString& name, bool on);
  // Call it when the merchant has read this contact's messages: marks them as read, and removes the app's notification
  // a few seconds later.
  void readNewsMessageHandler(const std::shared_ptr<Friend>& contact);
  void queryMainInterfaceState(const std::function<void(bool, int)>& callback);
  void showDeskViewGuide(const QString& className);
  void checkMiPush(const QString& from, const QString& type);

 private:
  std::shared_ptr<MainInterface> screen() const { return navigator().getViewByClass<MainInterface>(); }
  bool isInFront(const MainInterface& screen) const;
  void layTabs(MainInterface& screen);
  void setDefaultReplies(bool recruiter);
  void onScreenCreated(EventObject&);
  void onCurrent(EventObject&);
  void onTab(EventObject&);
  void showUnread();

  std::span<const MainTab> tabs_;
  QList<int> memberships_;  // the memberships for which the tabs were built
  // created_: whether the main screen has been created. loaded_: whether the contacts have been loaded.
  bool created_ = false, loaded_ = false;
  bool tradeHasNews_ = false;  // whether a trade's module has switched on the message tab's dot with setTabFlag()
  std::vector<QPropertyNotifier> counters_;
};

}  // namespace velmora

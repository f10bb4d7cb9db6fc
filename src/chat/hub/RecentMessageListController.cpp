/*
 * Connects the message tab with the rest of the app: it passes connection changes, tab choices and
 * refreshes to the ChatListView, and new messages to the model. showListView() has to find the
 * view first; until then, the handlers that need it do nothing. The view is held weakly, so each
 * of them locks it before use.
 */
#include "chat/hub/RecentMessageListController.h"

#include "chat/hub/ChatListView.h"
#include "chat/hub/HubRequests.h"
#include "events/MainScreenEvents.h"
#include "model/Config.h"
#include "model/UserInfo.h"
#include "ui/tabs/TarvikTabNavigator.h"

namespace velmora {

void RecentMessageListController::showListView() {
  const auto tabs = TarvikTabNavigatorInstance::getInstance("mainInterface");
  const auto view = tabs ? std::dynamic_pointer_cast<ChatListView>(tabs->getViewWithName("message")) : nullptr;
  // Stored before the check, so that a failed search also clears the former view.
  listView_ = view;
  if (!view) return;
  view->setOnline(UserInfo::isOnline);
  view->viewInit();
}

void RecentMessageListController::userStatusChange(int status) {
  if (const auto view = listView_.lock()) view->setOnline(status != UserInfo::OFFLINE);
}

void RecentMessageListController::checkMiPush(const QString& from, const QString& type) {
  if (from == "mipush" && type == "msg")
    framework->broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("contactBoostTab"));
}

// When the message tab is opened from elsewhere, for example by a tap on the first tab, shows the messages, even if the
// merchant last looked at the friends.
void RecentMessageListController::onTabChosen(const QString& name, const std::optional<int>&,
                                              const std::optional<bool>&) {
  const auto view = listView_.lock();
  if (view && name == "contactBoostTab") view->setCurrentState(ChatListView::RECENT_VIEW_STATE);
}

void RecentMessageListController::updataInfo(int tabIndex) {
  const auto view = listView_.lock();
  if (view && tabIndex == Config::msgTabIndex) view->viewInit();
}

void RecentMessageListController::receiveNewMessage(const NewMessageNotice& notice) {
  // Needs no view, so messages reach the model even while no list exists.
  HandleToken::make(ChatListEvent::TAKE_NEW_MESSAGE, notice)->req(model);
}

}  // namespace velmora

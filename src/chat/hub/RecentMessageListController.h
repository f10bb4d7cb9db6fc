#pragma once

#include "events/ChatListEvent.h"
#include "screens/ScreenController.h"

namespace velmora {

class ChatListView;

// Passes the requests of the message tab to the model, and events from elsewhere in the app to the tab and the model.
class RecentMessageListController : public ScreenController {
 public:
  void showListView();
  void userStatusChange(int status);
  void checkMiPush(const QString& from, const QString& type);
  void onTabChosen(const QString& name, const std::optional<int>&, const std::optional<bool>&);
  void updataInfo(int tabIndex);
  void receiveNewMessage(const NewMessageNotice& notice);

 private:
  std::weak_ptr<ChatListView> listView_;  // owned by the main screen's tabs
};

}  // namespace velmora

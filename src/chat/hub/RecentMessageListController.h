#pragma once

#include "events/ChatListEvent.h"
#include "screens/ScreenController.h"

namespace velmora {

class ChatListView;

// Passes what the message tab asks on to the model, and tells both what happens elsewhere in the app.
class RecentMessageListController : public ScreenController {
 public:
  void showListView();
  void userStatusChange(int status);
  void checkMiPush(const QString& from, const QString& type);
  void onTabChosen(const QString& name, const std::optional<int>&, const std::optional<bool>&);
  void updataInfo(int tabIndex);
  void receiveNewMessage(const NewMessageNotice& notice);

 private:
  std::weak_ptr<ChatListView> listView_;  // the tab bar holds it
};

}  // namespace velmora

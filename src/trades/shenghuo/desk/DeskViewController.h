#pragma once

#include "events/ChatListEvent.h"
#include "model/UserSession.h"
#include "screens/ScreenController.h"

namespace velmora {

namespace SHEvent {
// Opens the chat or the list that a message row on the desk stands for.
inline constexpr ChatListEvent::RowRequest SHOW_DIALOG_VIEW{"SHOW_DIALOG_VIEW"};
}  // namespace SHEvent

// The controller of the shop's desk, which is the first tab (Deskview). Opens the chat or the list that a tapped
// message row stands for. Passes the desk's other requests to the models for appointments, comments and messages.
class DeskViewController : public ScreenController {
 public:
  DeskViewController();

  std::shared_ptr<AbstractLogicModel> commentListModel, recentMessageListModel;

 protected:
  void req(const HandleTokenPtr& token) override;

 private:
  void showDialog(const std::shared_ptr<RecentMessageListVo>& row, const Answer<Nothing>& answer);

  Subscription merchantGone_;
};

}  // namespace velmora

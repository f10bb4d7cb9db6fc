#pragma once

#include "events/ChatListEvent.h"
#include "model/UserSession.h"
#include "screens/ScreenController.h"

namespace velmora {

namespace SHEvent {
// Opens what a row of the message hub stands for.
inline constexpr ChatListEvent::RowRequest SHOW_DIALOG_VIEW{"SHOW_DIALOG_VIEW"};
}  // namespace SHEvent

// Opens what is tapped on the shop's desk, and passes each of its other requests to the model that knows. Its own model
// is that of the appointments.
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

#pragma once

#include "chat/picker/ChatPostListItemRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// The screen on which the merchant picks one of his posts for the open chat, and a discount if it is a rental.
// ChatEvent::SEND_POSTS_MESSAGE tells his choice.
class ChatPostListView : public Screen {
 public:
  ChatPostListView();

 private:
  std::shared_ptr<ChatPostDataVO> picked() const;
  void showSendButton();
  void chooseConcession();
  void send();

  std::shared_ptr<PagedList<ChatPostListItemRenderer>> posts_;
  std::shared_ptr<Button> send_;
};

}  // namespace velmora

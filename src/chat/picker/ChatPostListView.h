#pragma once

#include "chat/picker/ChatPostListItemRenderer.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// Lets the merchant pick a post to send in the open chat, with a discount if it is a rental. The choice is broadcast as
// ChatEvent::SEND_POSTS_MESSAGE.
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

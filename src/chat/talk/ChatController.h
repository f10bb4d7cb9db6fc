#pragma once

#include "chat/message/MsgItem.h"
#include "model/Chat.h"
#include "runtime/Clock.h"
#include "screens/ScreenController.h"

namespace velmora {

class ChatView;
struct ChatPostDataVO;

// Opens the chat window, forwards events about the partner to it, and passes its requests to the chat model.
class ChatController : public ScreenController {
 public:
  static constexpr char ID[] = "chatController";
  static constexpr qint64 LOCK_MS = 1000;  // after a chat was opened, no other chat opens for this time

  // Opens the chat. Returns false if it does not open, for example less than LOCK_MS after another chat.
  static bool openFor(const ChatViewInfo& info);
  void showView(const std::shared_ptr<ChatViewInfo>& info);
  // Call it when the notification of a chat message was tapped.
  void showChat(const std::shared_ptr<Friend>& contact);
  void showMessage(const std::shared_ptr<Friend>& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid);
  void setReadMessage(const QString& msgid, const QString& uid);
  void sendEnded(const QString& uid, const QString& msgid, Unsent unsent);
  void takeOut(const QString& uid, const QString& msgid);
  void setInputState(const QString& uid);
  void userStatusChange(int status);
  void changeFastReply();
  void sendPostsMessage(const std::shared_ptr<ChatPostDataVO>& post);

 private:
  static std::shared_ptr<ChatView> myView();

  Timer timeLock;
};

}  // namespace velmora

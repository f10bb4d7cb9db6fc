#pragma once

#include "chat/message/MsgItem.h"
#include "model/Chat.h"
#include "runtime/Clock.h"
#include "screens/ScreenController.h"

namespace velmora {

class ChatView;
struct ChatPostDataVO;

// Opens the chat window, tells it what the bus tells of its partner, and hands its requests to the chat model.
class ChatController : public ScreenController {
 public:
  static constexpr char ID[] = "chatController";
  static constexpr qint64 LOCK_MS = 1000;  // after a window was opened, no other opens

  // Asks for the chat. False when none has come, as right after another.
  static bool openFor(const ChatViewInfo& info);
  void showView(const std::shared_ptr<ChatViewInfo>& info);
  // A notification was tapped.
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

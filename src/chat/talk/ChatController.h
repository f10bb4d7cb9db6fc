#pragma once

#include "chat/message/MsgItem.h"
#include "chat/talk/ChatWindow.h"
#include "runtime/Clock.h"

namespace velmora {

// Opens the chat window, tells it what the bus tells of its partner, and hands its requests to the chat model.
class ChatController : public AbstractHandleController {
 public:
  static constexpr char ID[] = "chatController";
  static constexpr qint64 LOCK_MS = 1000;  // after a window was opened, no other opens

  // What the window is; the document sets it.
  inline static std::function<std::shared_ptr<ChatWindow>()> makeWindow;

  std::shared_ptr<AbstractLogicModel> model;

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

 protected:
  void req(const HandleTokenPtr& token) override { token->req(model); }

 private:
  static std::shared_ptr<ChatWindow> window();

  std::weak_ptr<ChatWindow> myView;
  Timer timeLock;
};

}  // namespace velmora

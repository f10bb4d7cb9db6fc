#pragma once

#include "model/Chat.h"
#include "ui/component/View.h"

namespace velmora {

struct ChatPostDataVO;
enum class Unsent : int;

// The chat window as the controller knows it.
class ChatWindow : public View {
 public:
  // Asks for the chat. False when none has come, as right after another.
  static bool openFor(const ChatViewInfo& info);

  // Before it is pushed.
  virtual void setInfoVo(const std::shared_ptr<ChatViewInfo>& info) = 0;
  // A message is there: ask for it with GET_MESSAGE_TO_SHOW.
  virtual void getMessageToShow(const QString& msgid) = 0;
  // The partner with this uid has read the message.
  virtual void changeMessageReadState(const QString& msgid, const QString& uid) = 0;
  // The user's message to the partner with this uid is no longer on its way.
  virtual void sendEnded(const QString& uid, const QString& msgid, Unsent unsent) = 0;
  // A message of the user's that had failed will come once more.
  virtual void takeOut(const QString& uid, const QString& msgid) = 0;
  // Whoever has this uid is typing.
  virtual void changeInputState(const QString& uid) = 0;
  virtual void setMsgInputTxtEditable(bool editable) = 0;
  virtual void changeFastReply() = 0;
  virtual void getPostsFromPostsList(const std::shared_ptr<ChatPostDataVO>& post) = 0;
};

}  // namespace velmora

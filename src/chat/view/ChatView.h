#pragma once

#include <deque>

#include "chat/cards/ChatOpeners.h"
#include "chat/orders/OrderWatch.h"
#include "chat/talk/ChatRequests.h"
#include "chat/view/ChatRecorder.h"
#include "chat/view/box/MsgVoiceDisplayer.h"
#include "chat/view/input/ChatViewOperate.h"
#include "chat/view/input/VoicePopTipTool.h"
#include "chat/view/list/MessageList.h"
#include "chat/view/list/MessageOrigin.h"
#include "events/ViewEvents.h"
#include "model/UserInfo.h"
#include "ui/component/View.h"
#include "ui/widgets/BackAbleHeaderBar.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {

class MsgLinkClickEvent;
struct ChatPostDataVO;

// The window of the chat with one partner. It shows the newest stored messages, and adds those that arrive. ChatModel
// serves its requests.
class ChatView : public View {
 public:
  static constexpr qint64 TYPING_MS = 3000;  // how long the notice that the partner is typing is shown

  ChatView();

  // Call it before the window is pushed onto the view stack.
  void setInfoVo(const std::shared_ptr<ChatViewInfo>& info);
  // Call it when a message for this chat was announced. The window fetches and shows it.
  void getMessageToShow(const QString& msgid);
  // Call it when the partner with this uid has read the message.
  void changeMessageReadState(const QString& msgid, const QString& uid);
  // Call it when the merchant's message to the partner with this uid was sent or has failed. `unsent` says what could
  // not be sent.
  void sendEnded(const QString& uid, const QString& msgid, Unsent unsent);
  // Removes a message of the merchant's: it is sent again and will be shown anew, or its text is back in the field.
  void takeOut(const QString& uid, const QString& msgid);
  // Call it when the partner with this uid is typing.
  void changeInputState(const QString& uid);
  void setMsgInputTxtEditable(bool editable);
  void changeFastReply();
  void getPostsFromPostsList(const std::shared_ptr<ChatPostDataVO>& post);
  void effectStart() override;
  bool keepUnsaved() override;

  // Sends a request to the chat model. Use it in place of req(), with which messages could be lost: req() refuses a
  // request while another one of its type is unfinished, and its requests are cancelled when another screen opens.
  // Unlike a Screen's ask(), it also calls `reply` after a failure, and shows the merchant nothing.
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  void request(const Request<Asked, Answered>& request, const Given& data = {}, const ReplyTo<Answered>& reply = {}) {
    const auto hear = bound([this, reply](const Outcome<Answered>& outcome) {
      const auto held = weak_from_this().lock();
      if (reply) reply(outcome);
    });
    HandleToken::make(request, data, hear, TIMEOUT_MS)->req(Framework::getInstance().getControllerById(controllerId()));
  }

  // Sends a text. If it cannot be stored, it returns to the input field.
  void sendText(const QString& text);
  // Covers the window with a picture that explains the chat until the merchant taps. Does nothing if this guide was
  // shown before.
  void offerGuide(const ChatEvent::GuideRequest& guide, const QString& picture);
  // Adds a line from the app to the conversation. The line is neither stored nor sent.
  void showTip(const QString& text);
  // Does the same as showTip(), unless the newest line has this text already.
  void showTipWithNoRepeat(const QString& text);

  // The text that the merchant has typed for this partner, but not sent. Both functions also work while the chat is
  // closed.
  static QString typedTo(const Friend& partner);
  static void setTyped(const Friend& partner, const QString& text);
  // Puts an unsent text back into the input field for this partner, before the text that the merchant has typed since.
  // `written` is the time when the text was written: if several texts come back, the oldest stands first.
  static void comeBack(const Friend& partner, const QString& text, qint64 written);

  const std::shared_ptr<Friend>& partner() const { return partner_; }
  const std::shared_ptr<ListOf<MsgItem>> messageData = std::make_shared<ListOf<MsgItem>>();

  // Later elements are drawn above earlier ones.
  const std::shared_ptr<MessageList> messageList = add<MessageList>();
  const std::shared_ptr<NetStateTip> netState = add<NetStateTip>();
  const std::shared_ptr<MessageOrigin> myMsgOrigin = add<MessageOrigin>();
  const std::shared_ptr<ChatViewOperate> chatViewOperate = add<ChatViewOperate>();
  const std::shared_ptr<BackAbleHeaderBar> header = add<BackAbleHeaderBar>();
  const std::shared_ptr<VoicePopTipTool> myVoiceTipTool = add<VoicePopTipTool>();
  const std::shared_ptr<VoicePopTipTool> promptGroup = add<VoicePopTipTool>();  // shown while a picture is compressed
  OrderWatch order{*this};

 protected:
  void addedToStage() override;
  void removedFromStage() override;
  void systemBackMenuClickHandler(KeyEvent& event) override;
  void layoutContents(double width, double height) override;

 private:
  // Opening and closing
  void open();
  void leave();
  void onBack(EventObject&);
  void onActivation(EventObject&);
  void onKeyboard(EventObject&);

  // Messages
  void showHistory(const Outcome<std::vector<ChatMsgData>>& history);
  void firstChatHandler();
  void sayIfOffline();
  void showOrigin();
  void keepPageOf(const MsgItem& message);
  std::vector<std::shared_ptr<MsgItem>> read(const std::vector<ChatMsgData>& rows);
  bool isNew(const MsgItem& message);
  void prepareVoice(const MsgItem& message);
  void fetchArrived();
  bool showInPlace(const std::shared_ptr<MsgItem>& item, std::vector<std::shared_ptr<MsgItem>>& last);
  void showOutcome(const QString& msgid, Unsent unsent);
  void showTitle();

  // Writing
  void onSend(IMMessageEvent& event);
  static std::shared_ptr<ChatView> openTo(const Friend& partner);
  void sendPicture(const QString& file);
  void sendVoice(const QString& path, qint64 milliseconds);

  // Taps
  void onListTap(EventObject&) { chatViewOperate->hideChatTab(); }
  void onLink(MsgLinkClickEvent& event);
  void onVoice(MsgVoiceClickEvent& event);
  void onPanel(EventObject& event);
  void onAnyTap(EventObject&) { chatViewOperate->myChatTab->setInfosTipShown(false); }

  std::shared_ptr<ChatViewInfo> info_;
  std::shared_ptr<Friend> partner_;
  std::shared_ptr<UserInfo> iUserInfo;
  QPropertyNotifier name_;
  bool opened_ = false, left_ = false;

  bool historyShown_ = false;
  QSet<QString> shown_;          // direction and id of each message that is shown
  std::deque<QString> arrived_;  // ids of announced messages that are not fetched yet
  std::vector<std::shared_ptr<MsgItem>> fetched_;
  std::vector<std::pair<QString, Unsent>> ended_;  // results of sending, which may come before their message is shown
  Subscription frames_;
  Timer typing_;

  ChatOpeners openers_{*this};
  ChatRecorder recorder_{*chatViewOperate, *myVoiceTipTool};
  int shrinking_ = 0;  // pictures that are being compressed
};

}  // namespace velmora

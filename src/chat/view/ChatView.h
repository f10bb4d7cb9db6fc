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

// The conversation with one partner. It opens with the newest of what is stored, and shows what the chat manager
// announces. Everything it wants done goes to the chat model as a request.
class ChatView : public View {
 public:
  static constexpr qint64 TYPING_MS = 3000;  // a typing notice shows for so long

  ChatView();

  // Before it is pushed.
  void setInfoVo(const std::shared_ptr<ChatViewInfo>& info);
  // A message is there.
  void getMessageToShow(const QString& msgid);
  // The partner with this uid has read the message.
  void changeMessageReadState(const QString& msgid, const QString& uid);
  // The user's message to the partner with this uid is no longer on its way.
  void sendEnded(const QString& uid, const QString& msgid, Unsent unsent);
  // A message of the user's that had failed will come once more.
  void takeOut(const QString& uid, const QString& msgid);
  // Whoever has this uid is typing.
  void changeInputState(const QString& uid);
  void setMsgInputTxtEditable(bool editable);
  void changeFastReply();
  void getPostsFromPostsList(const std::shared_ptr<ChatPostDataVO>& post);
  void effectStart() override;
  bool keepUnsaved() override;

  // Straight to the controller. What is typed and what arrives hangs on these requests: none may be dropped because one
  // like it is on its way, nor because another screen covers this one.
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  void ask(const Request<Asked, Answered>& request, const Given& data = {}, const ReplyTo<Answered>& reply = {}) {
    const auto hear = bound([this, reply](const Outcome<Answered>& outcome) {
      const auto held = weak_from_this().lock();
      if (reply) reply(outcome);
    });
    HandleToken::make(request, data, hear, TIMEOUT_MS)->req(Framework::getInstance().getControllerById(controllerId()));
  }

  // Should it not be taken, the text goes into the field.
  void sendText(const QString& text);
  // Lays the picture over the window until it is tapped, if that guide is due.
  void offerGuide(const ChatEvent::GuideRequest& guide, const QString& picture);
  // A line of the window itself in the conversation, neither stored nor sent.
  void showTip(const QString& text);
  // Unless the newest line says the same.
  void showTipWithNoRepeat(const QString& text);

  // What stands in the field for this partner: that of the open chat, or of his next one.
  static QString typedTo(const Friend& partner);
  static void setTyped(const Friend& partner, const QString& text);
  // A text that was not taken, into that field. Several stand there in the order in which they were written, before
  // what is typed meanwhile.
  static void comeBack(const Friend& partner, const QString& text, qint64 written);

  const std::shared_ptr<Friend>& partner() const { return partner_; }
  const std::shared_ptr<ListOf<MsgItem>> messageData = std::make_shared<ListOf<MsgItem>>();

  // The later ones lie above.
  const std::shared_ptr<MessageList> messageList = add<MessageList>();
  const std::shared_ptr<NetStateTip> netState = add<NetStateTip>();
  const std::shared_ptr<MessageOrigin> myMsgOrigin = add<MessageOrigin>();
  const std::shared_ptr<ChatViewOperate> chatViewOperate = add<ChatViewOperate>();
  const std::shared_ptr<BackAbleHeaderBar> header = add<BackAbleHeaderBar>();
  const std::shared_ptr<VoicePopTipTool> myVoiceTipTool = add<VoicePopTipTool>();
  const std::shared_ptr<VoicePopTipTool> promptGroup = add<VoicePopTipTool>();  // while a picture is made small
  OrderWatch order{*this};

 protected:
  void addedToStage() override;
  void removedFromStage() override;
  void systemBackMenuClickHandler(KeyEvent& event) override;
  void layoutContents(double width, double height) override;

 private:
  // Coming and going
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
  QSet<QString> shown_;          // who wrote it, and its id
  std::deque<QString> arrived_;  // ids of messages that were announced
  std::vector<std::shared_ptr<MsgItem>> fetched_;
  std::vector<std::pair<QString, Unsent>> ended_;  // outcomes, which may come before their message is shown
  Subscription frames_;
  Timer typing_;

  ChatOpeners openers_{*this};
  ChatRecorder recorder_{*chatViewOperate, *myVoiceTipTool};
  int shrinking_ = 0;  // pictures that are being made small
};

}  // namespace velmora

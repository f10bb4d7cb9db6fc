#include "chat/view/ChatView.h"

#include "chat/ChatEvents.h"
#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/picker/ChatPostDataVO.h"
#include "chat/talk/Inbox.h"
#include "chat/talk/MsgLinkClickEvent.h"
#include "chat/view/AddCustomerButton.h"
#include "chat/view/ChatPictures.h"
#include "events/SettingsEvents.h"
#include "model/UserSession.h"
#include "mvc/Framework.h"
#include "runtime/Frames.h"
#include "screens/GuidePicture.h"
#include "sql/proxy/ChatFastReplyProxy.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr double LIST_GAP = 10;     // space between the messages and the input bar, in design units
constexpr qint64 FETCH_MS = 5;      // time in each frame for fetching new messages
constexpr int MOST_FETCHED = 1000;  // limit for the messages fetched in one frame, even if FETCH_MS allows more

// The half-typed texts that could not be stored yet, for example because the disk is full, by the partner's uid.
QHash<QString, QString>& unstoredTexts() {
  static QHash<QString, QString> texts;
  static const Subscription userGone = UserSession::instance().onEnd([] { texts.clear(); });
  return texts;
}

// Returns the unsent text that was left in the input field for this partner.
QString halfTyped(const Friend& partner) {
  if (const auto& texts = unstoredTexts(); texts.contains(partner.uid)) return texts[partner.uid];
  return CustomKeyValueProxy::getInstance().select("half_typed_" + partner.uid);
}

// Stores the text, and those of other partners that could not be stored before.
void keepHalfTyped(const Friend& partner, const QString& text) {
  if (text != halfTyped(partner)) unstoredTexts()[partner.uid] = text;
  unstoredTexts().removeIf([](const auto& one) {
    return CustomKeyValueProxy::getInstance().insert("half_typed_" + one.key(), one.value());
  });
}

// Joins unsent texts that return to the input field of the chat with a partner, in the order in which the merchant has
// written them.
class ReturnedTexts {
 public:
  static ReturnedTexts& instance() {
    static ReturnedTexts texts;
    return texts;
  }
  QString putBack(const Friend& partner, const QString& typed, const QString& text, qint64 written) {
    auto& texts = texts_[partner.uid];
    if (typed.isEmpty()) texts.clear();
    qsizetype place = 0;
    for (const auto& [time, earlier] : texts)
      if (time <= written && typed.sliced(place).startsWith(earlier)) place += earlier.size();
    texts.emplace(written, text);
    return typed.first(place) + text + typed.sliced(place);
  }
  void forget(const Friend& partner) { texts_.remove(partner.uid); }

 private:
  // The texts that have returned to the input field: by the partner's uid, and then by the time when they were written.
  QHash<QString, std::multimap<qint64, QString>> texts_;
  Subscription userGone_ = UserSession::instance().onEnd([this] { texts_.clear(); });
};

bool isStranger(const Friend& partner) {
  return partner.tid >= 2 && partner.tid <= 4;
}

bool isTipLine(const MsgItem& item) {
  return item.type == QLatin1StringView(ChatTypeDatas::BELL_TYPE_TIP);
}

QString keyOf(bool isOutgoing, const QString& msgid) {
  return (isOutgoing ? "1 " : "0 ") + msgid;
}

}  // namespace

ChatView::ChatView() {
  name = "ChatView";
  setControllerId("chatController");
  setListeningBACKKey(true);
  recorder_.onRecorded = [this](const QString& path, qint64 milliseconds) { sendVoice(path, milliseconds); };
  messageList->setIncludeInLayout(false);
  messageList->setMessages(messageData);
  myMsgOrigin->setVisible(false);
  myMsgOrigin->setSides(0);
  netState->setTop(header->headBarHeight);
  setMsgInputTxtEditable(true);
  chatViewOperate->setSides(0);
  chatViewOperate->setBottom(0);
  for (const auto& popUp : {myVoiceTipTool, promptGroup}) popUp->setIncludeInLayout(false);

  header->addEventListener(BackAbleHeaderBar::BACK, listener(this, &ChatView::onBack));
  messageList->addEventListener(MsgLinkClickEvent::CLICK_LINK, listener(this, &ChatView::onLink));
  messageList->addEventListener(MsgVoiceClickEvent::CLICK, listener(this, &ChatView::onVoice));
  messageList->addEventListener(TouchEvent::CLICK, listener(this, &ChatView::onListTap));
  chatViewOperate->addEventListener(IMMessageEvent::SEND_MSG, listener(this, &ChatView::onSend));
  for (const char* type : {ChatTab::EVENT_CHATTAB_INFOS, ChatTab::EVENT_CLICK_SELECTIMAGE, ChatTab::EVENT_CLICK_CAMERA,
                           ChatTab::EVENT_CLICK_CUSTOMFASTREPLY})
    chatViewOperate->myChatTab->addEventListener(type, listener(this, &ChatView::onPanel));
  for (const char* type : {Stage::SOFT_KEYBOARD_ACTIVATE, Stage::SOFT_KEYBOARD_DEACTIVATE})
    addEventListener(type, listener(this, &ChatView::onKeyboard));
  addEventListener(TouchEvent::CLICK, listener(this, &ChatView::onAnyTap), true);
}

// Opening and closing

void ChatView::setInfoVo(const std::shared_ptr<ChatViewInfo>& info) {
  info_ = info;
  partner_ = info->partner;
  name_ = partner_->showName.addNotifier([this] { showTitle(); });
  showTitle();
}

void ChatView::addedToStage() {
  View::addedToStage();
  if (!std::exchange(opened_, true) && partner_) open();
}

void ChatView::open() {
  // The model serves only one partner at a time. Do not set the partner earlier: until this window is shown, the
  // previous chat may still send requests.
  request(ChatEvent::SET_FRINED, partner_);
  partner_->isUse = true;  // this window receives the partner's messages from now on
  for (const char* type : {Stage::ACTIVATE, Stage::DEACTIVATE})
    stage()->addEventListener(type, listener(this, &ChatView::onActivation));
  addEventListener(TOGGLE_CURRENT_VIEW, listener(this, &ChatView::onActivation));
  request(ChatEvent::GET_USERINFO, {}, [this](const auto& user) {
    if (!user) return;
    iUserInfo = *user;
    recorder_.uid = iUserInfo->selfUid;
    if (info_->showAddClientBtn && ChatConfig::SHOW_VISITORS_CARDS)
      header->add<AddCustomerButton>(*header, *iUserInfo, partner_);
    setMsgInputTxtEditable(iUserInfo->status != UserInfo::OFFLINE);
    request(ChatEvent::GET_SQL_MESSAGES, partner_, [this](const auto& history) { showHistory(history); });
  });
  request(ChatEvent::MARK_READ, partner_);
  request(ChatEvent::VOICE_PLAYSOUND, PlayVoiceVo{});
  changeFastReply();
}

// Leaves the chat as soon as the closed window begins to slide out. When the window is removed, another chat may be
// open, and leave() would stop the presence queries of that chat.
void ChatView::effectStart() {
  View::effectStart();
  if (ViewNavigator::instance().getViewByClass<ChatView>().get() != this) leave();
}

void ChatView::removedFromStage() {
  View::removedFromStage();
  leave();
}

bool ChatView::keepUnsaved() {
  // Keep nothing once the merchant's session has ended, since the text must not reach the next merchant. The recorder
  // still has the uid of the merchant who has opened the chat.
  if (historyShown_ && iUserInfo->selfUid == recorder_.uid)
    keepHalfTyped(*partner_, chatViewOperate->msgInputTxt->text());
  return true;
}

void ChatView::leave() {
  if (!opened_ || std::exchange(left_, true)) return;
  keepUnsaved();
  recorder_.stop();
  order.stop();
  typing_.stop();
  frames_.end();
  request(ChatEvent::STOP_VOICE_MSG);
  request(ChatEvent::REMOVE_UPDATA_TIMER);
  if (partner_) partner_->isUse = false;
  if (iUserInfo) iUserInfo->chatViewStatus = chatViewOperate->currentState();
  myVoiceTipTool->hide();
}

void ChatView::onBack(EventObject&) {
  request(ChatListEvent::CHAT_WINDOW_CLOSE_BTN_CLICK);
  ViewNavigator::instance().removeView(*this);
}

// With an open panel, the back key only closes the panel. Otherwise ViewNavigator gets the key, and closes the chat.
void ChatView::systemBackMenuClickHandler(KeyEvent& event) {
  if (event.key != KeyEvent::BACK || !effectPlayOver() || !chatViewOperate->chatTabShown()) return;
  View::systemBackMenuClickHandler(event);
  chatViewOperate->hideChatTab();
}

// Called when the app is activated or deactivated, and each time the chat has become the current screen.
void ChatView::onActivation(EventObject&) {
  if (left_) return;
  const ViewNavigator& navigator = ViewNavigator::instance();
  const bool active = navigator.appIsActivate;
  if (!active) recorder_.drop();
  if (!active || (partner_->isUse && navigator.isInFront(*this))) request(ChatEvent::ACTIVATE_STATE_CHANGE, active);
}

void ChatView::onKeyboard(EventObject&) {
  const QRectF& keyboard = stage()->softKeyboardRect();
  const double covered = keyboard.isEmpty() ? 0 : std::max(0.0, stage()->height() - keyboard.top());
  if (covered > 0) chatViewOperate->hideChatTab();
  chatViewOperate->setBottom(covered);
}

void ChatView::layoutContents(double width, double height) {
  View::layoutContents(width, height);
  chatViewOperate->setRoom(height - header->height());
  double top = header->height();
  for (const Element* const strip : std::initializer_list<const Element*>{netState.get(), myMsgOrigin.get()})
    if (strip->visible()) top = strip->y() + strip->height();
  const double bottom = chatViewOperate->y();
  setElementSize(*messageList, width, std::max(0.0, bottom - top - LIST_GAP));
  setElementPosition(*messageList, 0, top);
  for (const auto& popUp : {myVoiceTipTool, promptGroup}) {
    setElementSize(*popUp, popUp->preferredWidth(), popUp->preferredHeight());
    setElementPosition(*popUp, std::round((width - popUp->width()) / 2), std::round((bottom - popUp->height()) / 2));
  }
}

// Pass false while there is no connection, since nothing can be sent then.
void ChatView::setMsgInputTxtEditable(bool editable) {
  chatViewOperate->setMsgInputTxtEditable(editable);
  netState->setOnline(editable);
  myMsgOrigin->setTop(header->headBarHeight + (editable ? 0 : netState->explicitHeight()));
  invalidateDisplayList();
}

void ChatView::showTitle() {
  header->setTitle(typing_.running() ? QString("对方正在输入…") : partner_->showName.value());
}

// Messages

bool ChatView::isNew(const MsgItem& message) {
  if (isTipLine(message) || isNoId(message.msgid)) return true;
  const QString key = keyOf(message.isOutgoing, message.msgid);
  if (shown_.contains(key)) return false;
  shown_.insert(key);
  return true;
}

void ChatView::prepareVoice(const MsgItem& message) {
  const auto& voice = message.msgVoiceData;
  if (!voice || voice->voiceMd5.isEmpty()) return;
  voice->voiceMid = message.msgid;
  voice->voiceType = message.isOutgoing ? MsgVoiceData::OWN : MsgVoiceData::RECEIVED;
  if (message.isOutgoing) return;
  request(ChatEvent::START_DOWN_VOICE, DownVoiceVo{message.msgid, voice});
}

std::vector<std::shared_ptr<MsgItem>> ChatView::read(const std::vector<ChatMsgData>& rows) {
  std::vector<std::shared_ptr<MsgItem>> items;
  for (const ChatMsgData& row : rows) {
    const auto item = MsgXMLAnalysis::getMsgItem(row, iUserInfo->selfUid, row.isOutgoing);
    if (!item || !isNew(*item)) continue;
    prepareVoice(*item);
    item->isUnsent = row.unsent == Unsent::MESSAGE;
    items.push_back(item);
    if (row.unsent != Unsent::NOTHING) items.push_back(MsgItem::failureTip(row.unsent, item.get()));
  }
  return items;
}

void ChatView::showHistory(const Outcome<std::vector<ChatMsgData>>& history) {
  if (history) messageData->insertAt(0, read(*history));
  request(ChatEvent::GET_UNDER_WAY, {}, [this](const Outcome<QSet<QString>>& ids) {
    if (!ids) return;
    for (const auto& message : messageData->toVector())
      message->isUnderWay = message->isOutgoing && !message->msgVoiceData && ids->contains(message->msgid);
  });
  messageList->scrollToEnd();
  historyShown_ = true;
  chatViewOperate->setText(halfTyped(*partner_) + chatViewOperate->msgInputTxt->text());
  ended_.clear();  // the stored messages already show the results of sending
  showOrigin();
  if (history && history->empty())
    firstChatHandler();
  else
    chatViewOperate->hideChatTab();
  chatViewOperate->setCurrentState(iUserInfo->chatViewStatus);
  // The server does not report when a stranger comes online or goes offline, so query it.
  if (isStranger(*partner_))
    request(ChatEvent::QUERY_FRIEND_TEMP_INFO, partner_->uid, [this](const auto& known) {
      if (known) sayIfOffline();
    });
  order.scanHistory();
  openers_.open(*info_, history && history->empty());
  if (!isStranger(*partner_)) sayIfOffline();
}

void ChatView::sayIfOffline() {
  if (partner_->isOffline()) showTip("对方离线，您的留言客户回到Orvane即可看到");
}

// Shows the quick replies, because they help to begin an empty conversation.
void ChatView::firstChatHandler() {
  if (chatViewOperate->currentState() == ChatViewOperate::TEXT) chatViewOperate->showChatTab();
  chatViewOperate->myChatTab->chatTab_reply();
}

void ChatView::showOrigin() {
  const bool voice = partner_->status > 5, selected = info_->yhtjData.has_value();
  if (!voice && !selected) return;
  myMsgOrigin->showTips(voice, selected);
  myMsgOrigin->setVisible(true);
  for (const auto& message : messageData->toVector()) keepPageOf(*message);
  invalidateDisplayList();
}

void ChatView::keepPageOf(const MsgItem& message) {
  if (!message.isOutgoing && message.msgOriginData) myMsgOrigin->setOriginObj(*message.msgOriginData);
}

void ChatView::getMessageToShow(const QString& msgid) {
  arrived_.push_back(msgid);
  if (!frames_) frames_ = Frames::each([this] { fetchArrived(); });
}

// Fetches and shows the new messages whose ids are in arrived_, only some of them in each frame, so that the window
// keeps drawing.
void ChatView::fetchArrived() {
  if (!historyShown_) return;
  QElapsedTimer time;
  time.start();
  for (int i = 0; i < MOST_FETCHED && !arrived_.empty() && time.elapsed() < FETCH_MS; ++i) {
    const QString msgid = arrived_.front();
    arrived_.pop_front();
    request(ChatEvent::GET_MESSAGE_TO_SHOW, msgid, [this](const auto& answer) {
      const auto message = answer ? *answer : nullptr;
      if (!message || !message->msgItem) return DLogger::log("message is null!");
      if (message->partner && message->partner->uid == partner_->uid && isNew(*message->msgItem))
        fetched_.push_back(message->msgItem);
    });
  }
  std::vector<std::shared_ptr<MsgItem>> items;
  for (const auto& item : std::exchange(fetched_, {})) {
    prepareVoice(*item);
    keepPageOf(*item);
    if (!showInPlace(item, items)) items.push_back(item);
  }
  const int first = messageData->count();
  if (!items.empty()) messageData->append(items);
  for (int i = 0; i < std::ssize(items); ++i)
    items[size_t(i)]->isOutgoing ? openers_.merchantWrote(*items[size_t(i)]) : order.messageCame(first + i);
  if (!arrived_.empty()) return;
  frames_.end();
  for (const auto& [msgid, unsent] : std::exchange(ended_, {})) showOutcome(msgid, unsent);
}

// Inserts a message that has arrived late above the newer ones. If it is a customer's order for a house, the merchant's
// next messages do not answer it, since the customer has written other messages after it. Returns false if the message
// belongs at the end.
bool ChatView::showInPlace(const std::shared_ptr<MsgItem>& item, std::vector<std::shared_ptr<MsgItem>>& last) {
  if (item->laterId.isEmpty()) return false;
  const auto isLater = [&](const auto& one) { return one->msgid == item->laterId && !isTipLine(*one); };
  if (const auto later = std::ranges::find_if(last, isLater); later != last.end())
    return last.insert(later, item), true;
  int at = messageData->count() - 1;
  while (at > 0 && !isLater(messageData->at(at))) --at;
  // If the list does not contain the message with the id laterId, `at` is 0: insert the item at the top.
  messageData->insertAt(std::max(0, at), item);
  return true;
}

void ChatView::sendEnded(const QString& uid, const QString& msgid, Unsent unsent) {
  if (!partner_ || uid != partner_->uid) return;
  ended_.emplace_back(msgid, unsent);
  if (!frames_) frames_ = Frames::each([this] { fetchArrived(); });
}

void ChatView::takeOut(const QString& uid, const QString& msgid) {
  if (!partner_ || uid != partner_->uid) return;
  shown_.remove(keyOf(true, msgid));
  std::erase_if(ended_, [&](const auto& one) { return one.first == msgid; });
  for (int i = messageData->count() - 1; i >= 0; --i) {
    const MsgItem& one = *messageData->at(i);
    if (one.msgid == msgid && (one.isOutgoing || isTipLine(one))) messageData->removeAt(i);
  }
}

// Shows the result of sending a message. A voice message shows a failure in its own bubble, any other message in a line
// below it.
void ChatView::showOutcome(const QString& msgid, Unsent unsent) {
  if (const auto former = messageData->find([&](const MsgItem& one) { return isTipLine(one) && one.msgid == msgid; }))
    messageData->removeAt(messageData->indexOf(former.get()));
  const auto message = messageData->find([&](const MsgItem& one) { return one.isOutgoing && one.msgid == msgid; });
  if (message && std::exchange(message->isUnderWay, false)) messageList->updateRenderer(*message);
  if (message && unsent != Unsent::MESSAGE) openers_.answered(messageData->indexOf(message.get()));
  const bool failed = unsent != Unsent::NOTHING;
  if (message && message->msgVoiceData) {
    auto& status = message->msgVoiceData->voiceStatus;
    if (status == MsgVoiceData::SENDING || status == MsgVoiceData::SEND_FAILED)
      status = failed ? MsgVoiceData::SEND_FAILED : MsgVoiceData::READY;
  } else if (failed) {
    const int under = message ? messageData->indexOf(message.get()) + 1 : messageData->count();
    messageData->insertAt(under, MsgItem::failureTip(unsent, message.get()));
  }
}

void ChatView::changeMessageReadState(const QString& msgid, const QString& uid) {
  if (!partner_ || uid != partner_->uid) return;
  for (int i = messageData->count() - 1; i >= 0; --i) {
    const auto item = messageData->at(i);
    if (item->msgid != msgid || !item->isOutgoing) continue;
    if (const auto card = std::dynamic_pointer_cast<PostChatVo>(item->msgBellData)) card->showRead = "1";
    messageList->updateRenderer(*item);
    return;
  }
}

void ChatView::changeInputState(const QString& uid) {
  if (!partner_ || uid != partner_->uid) return;
  typing_.start(TYPING_MS, [this] { showTitle(); });
  showTitle();
}

void ChatView::showTip(const QString& text) {
  const auto message = std::make_shared<MessageToShow>();
  message->partner = partner_;
  message->msgItem = MsgItem::tip(text);
  message->msgid = QString::number(message->msgItem->time);
  request(ChatEvent::SHOW_TIP, message);
}

void ChatView::showTipWithNoRepeat(const QString& text) {
  const auto newest = messageData->value(messageData->count() - 1);
  if (!newest || newest->text != text) showTip(text);
}

void ChatView::offerGuide(const ChatEvent::GuideRequest& guide, const QString& picture) {
  request(guide, {}, [this, picture](const Outcome<bool>& isDue) {
    if (isDue && *isDue) add<GuidePicture>(picture);
  });
}

// Writing

void ChatView::onSend(IMMessageEvent& event) {
  if (event.data.isEmpty()) return;
  chatViewOperate->setText({});
  ReturnedTexts::instance().forget(*partner_);
  sendText(event.data);
}

void ChatView::sendText(const QString& text) {
  const auto message = std::make_shared<SendMessageVo>(SendMessageVo{ChatTypeDatas::CHAT_TYPE_COMMON, text, partner_});
  request(ChatEvent::SEND_MESSAGE, message, [=, this](const Outcome<Nothing>& taken) {
    if (taken) return;
    comeBack(*partner_, text, Clock::instance().now());
    showPassingHint("存储空间不足，消息没有发出", false);
  });
  // Update the stored draft, which may still contain the sent text. Do this last: until the message is stored, the
  // draft may be the only copy of the text.
  keepUnsaved();
}

std::shared_ptr<ChatView> ChatView::openTo(const Friend& partner) {
  const auto window = ViewNavigator::instance().getViewByClass<ChatView>();
  const bool isHis = window && !window->left_ && window->historyShown_ && window->partner_->uid == partner.uid;
  return isHis ? window : nullptr;
}

QString ChatView::typedTo(const Friend& partner) {
  const auto window = openTo(partner);
  return window ? window->chatViewOperate->msgInputTxt->text() : halfTyped(partner);
}

void ChatView::setTyped(const Friend& partner, const QString& text) {
  if (text.isEmpty()) ReturnedTexts::instance().forget(partner);
  if (const auto window = openTo(partner)) window->chatViewOperate->setText(text);
  keepHalfTyped(partner, text);
}

void ChatView::comeBack(const Friend& partner, const QString& text, qint64 written) {
  setTyped(partner, ReturnedTexts::instance().putBack(partner, typedTo(partner), text, written));
}

void ChatView::sendPicture(const QString& file) {
  chatViewOperate->setCurrentStateToText();
  chatViewOperate->msgInputTxt->setFocus();
  ++shrinking_;
  promptGroup->show(VoicePopTipTool::SHOW_BUSY);
  const SendPictureVo picture{file, ChatPictures::mostPixels(), partner_};
  request(ChatEvent::SEND_PICTURE, picture, [this](const Outcome<Nothing>&) {
    if (--shrinking_ == 0) promptGroup->hide();
  });
  keepUnsaved();  // stores the typed text: the app may end before the picture is ready
}

void ChatView::sendVoice(const QString& path, qint64 milliseconds) {
  request(ChatEvent::START_UPLOAD_VOICE, UploadVoiceVo{path, milliseconds}, [this](const Outcome<Nothing>& taken) {
    if (!taken) recorder_.showError("录音异常错误");
  });
}

void ChatView::getPostsFromPostsList(const std::shared_ptr<ChatPostDataVO>& post) {
  const int concession = order.takesDiscount() ? post->concession : Concession::NOT_CHOSEN;
  request(ChatEvent::SEND_POST_CARD, PostCardVo{partner_, post->postID, PostChatVo::FROM_LIST, concession});
}

void ChatView::changeFastReply() {
  request(ChatEvent::GET_FAST_REPLY, {}, [this](const auto& rows) {
    if (!rows) return;
    std::vector<std::shared_ptr<QuickReply>> replies;
    for (const ChatFastReplyRow& row : *rows) replies.push_back(std::make_shared<QuickReply>(row.content));
    chatViewOperate->myChatTab->tabReplyListArrC->setItems(replies);
  });
}

// Taps

void ChatView::onLink(MsgLinkClickEvent& event) {
  if (event.linktype == MsgLinkType::BUTT) return openers_.quickAnswer(event.msgItem);
  Framework::getInstance().broadcast(ChatEvent::MSG_LINK_CLICK,
                                     std::make_shared<MsgLinkClickEvent>(event.msgItem, event.linktype, event.data));
}

void ChatView::onVoice(MsgVoiceClickEvent& event) {
  request(ChatEvent::VOICE_PLAYSOUND, PlayVoiceVo{true, event.clickMsgVoice->myMsgVoiceItem});
}

void ChatView::onPanel(EventObject& event) {
  // The panel's tabs react as soon as they are touched, and may open another screen. This window then gets no tap
  // event, which would hide the panel's tip. So hide the tip here.
  onAnyTap(event);
  const QString& type = event.type();
  if (type == QLatin1StringView(ChatTab::EVENT_CHATTAB_INFOS))
    return Framework::getInstance().broadcast(ChatEvent::SHOW_CHAT_POST_LIST_VIEW);
  if (type == QLatin1StringView(ChatTab::EVENT_CLICK_CUSTOMFASTREPLY))
    return Framework::getInstance().broadcast(IMEvent::SHOW_SETTINGVIEW_FASTREPLY, 1);
  chatViewOperate->hideChatTab();
  const auto chosen = bound([this](const QString& file) { sendPicture(file); });
  type == QLatin1StringView(ChatTab::EVENT_CLICK_CAMERA) ? ChatPictures::fromCamera(chosen)
                                                         : ChatPictures::fromAlbum(chosen);
}

}  // namespace velmora

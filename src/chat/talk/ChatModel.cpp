/*
 * Answers the chat windows' requests, passing most of them on to a manager or helper and keeping
 * what must outlast a single request, such as the current partner and the messages no window has
 * fetched yet. onCreated() registers the handlers, so the managers they use must be set before a
 * request arrives. sendMessage() turns a text, picture or card into an XML body for chatManager;
 * pictures reach it only after compression. New messages wait in messageObjArr until the window
 * fetches them one by one or loads the stored history. The end of the user session clears the
 * partner and the waiting messages.
 */
#include "chat/talk/ChatModel.h"

#include "chat/ChatEvents.h"
#include "chat/cards/ChatCards.h"
#include "chat/leads/LeadEvents.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "model/ResourceDirectory.h"
#include "model/UserSession.h"
#include "runtime/DLogger.h"
#include "sql/proxy/MarkProxy.h"

namespace velmora {
namespace {

// A guide is a picture that explains the chat. Each is shown once to each user; a mark in the database records it.
constexpr struct {
  const ChatEvent::GuideRequest& request;
  const char* mark;
} GUIDES[] = {{ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE, "quick_button_guide"},
              {ChatEvent::CHECK_YUTJ_GUIDE_STATE, "yhtj_guide"},
              {ChatEvent::CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE, "zfdjj_timeadd_guide"},
              {ChatEvent::CHECK_ZFDJJ_GUIDE_STATE, "zfdjj_guide"}};

}  // namespace

void ChatModel::onCreated() {
  serveRequests();
  // Nothing of the old user may reach the next one. cards_ is only reset because cards() creates
  // it again on demand, while footprints_ is replaced at once because its callers use it without a
  // null check.
  userGone_ = UserSession::instance().onEnd([this] {
    partner_.reset();
    messageObjArr.clear();
    cards_.reset();
    footprints_ = std::make_unique<Footprints>(*this);
    presence_.stop();
  });
}

// Creates the voice helper on first use and copies the managers into it at that moment. They must
// be set before the first call; a later change to the model's pointers does not reach the helper.
ChatVoice& ChatModel::voice() {
  if (!voice_) {
    voice_ = std::make_unique<ChatVoice>();
    voice_->userInfo = userInfo;
    voice_->chatManager = chatManager;
    voice_->houseOrders = houseOrders;
  }
  return *voice_;
}

PostCardSender& ChatModel::cards() {
  if (!cards_) cards_ = std::make_unique<PostCardSender>(*this);
  return *cards_;
}

void ChatModel::serveRequests() {
  serve(ChatEvent::SEND_MESSAGE,
        [this](const auto& message, const Answer<Nothing>& answer) { cards().sendMessage(message, answer); });
  serve(ChatEvent::SEND_POST_CARD,
        [this](const PostCardVo& post, const Answer<Nothing>& answer) { cards().sendCard(post, answer); });
  serve(ChatEvent::SEND_PICTURE, &ChatModel::sendPicture);
  serve(ChatEvent::SIMULATE_RECEVIE_MESSAGE, &ChatModel::simulateMessage);
  serve(ChatEvent::SHOW_TIP, &ChatModel::showTip);
  serve(ChatEvent::GET_MESSAGE_TO_SHOW, &ChatModel::getMessageToShow);
  serve(ChatEvent::GET_SQL_MESSAGES, &ChatModel::getStoredMessages);
  serve(ChatEvent::GET_UNDER_WAY, [this] { return chatManager->underWay(); });
  // Reads footprints_ through `this` at the time of the request, because the object is replaced
  // when a session ends.
  serve(ChatEvent::SHOW_FOOTPRINTS, [this](const FootprintsVo& chat) { footprints_->chatOpened(chat); });
  serve(ChatEvent::MARK_READ, [this](const Contact& partner) { broadcast(ChatEvent::READ_MESSAGE, partner); });
  serve(ChatEvent::PROCESS_HOUSE_REQUIREMENT, [this](const HouseOrders::Order& order) {
    if (partner_) houseOrders->setCurrent(*partner_, order);
  });
  serve(ChatEvent::GET_FCDJJ_ORDER_INFO, [this](const HouseOrders::Order& order, const Answer<OrdersGetResp>& answer) {
    houseOrders->getFcdjjOrderInfo(order, answer);
  });
  serve(ChatEvent::GET_USERINFO, [this] { return userInfo; });
  serve(ChatEvent::ACTIVATE_STATE_CHANGE, &ChatModel::changeActivation);
  serve(ChatListEvent::CHAT_WINDOW_CLOSE_BTN_CLICK,
        [this] { broadcast(ChatListEvent::UPDATA_ZUJI_LIST_BY_CHAT_WINDOW); });

  serve(ChatEvent::SET_FRINED, &ChatModel::setFriend);
  // The answer is sent from the `known` callback, so the new state is already in place when the
  // window hears of it.
  serve(ChatEvent::QUERY_FRIEND_TEMP_INFO, [this](const QString& uid, const Answer<Nothing>& answer) {
    askPresence(uid, [answer] { answer(Nothing{}); });
  });
  serve(ChatEvent::REMOVE_UPDATA_TIMER, [this] { presence_.stop(); });
  serve(ChatEvent::GET_FAST_REPLY, [this] { return sqlManager->fastreply_get(); });
  // Capturing `guide` by reference is fine here: GUIDES has static storage, so its entries outlive
  // the handlers.
  for (const auto& guide : GUIDES)
    serve(guide.request, [&guide] { return MarkProxy::getInstance().markOnce(guide.mark); });

  // The voice handlers read partner_ when the request arrives, so a recording goes to the partner
  // set at that moment.
  serve(ChatEvent::START_UPLOAD_VOICE, [this](const UploadVoiceVo& recording, const Answer<Nothing>& answer) {
    voice().startUpload(recording, partner_, answer);
  });
  serve(ChatEvent::START_DOWN_VOICE, [this](const DownVoiceVo& request) { voice().startDownload(request, partner_); });
  serve(ChatEvent::VOICE_PLAYSOUND, [this](const PlayVoiceVo& request) { voice().playSound(request, partner_); });
  serve(ChatEvent::STOP_VOICE_MSG, [this] { voice().stop(); });
}

// --- Messages

void ChatModel::sendMessage(const std::shared_ptr<SendMessageVo>& request, const Reply<Nothing>& reply,
                            const Outbox::Settled& settled) {
  using namespace ChatTypeDatas;
  const QString& type = request->type;
  const bool isPost = type == CHAT_TYPE_POSTS_FANGCHAN || type == CHAT_TYPE_POSTS_ZHAOPIN ||
                      type == CHAT_TYPE_POSTS_ERSHOUCHE || type == CHAT_TYPE_POSTS_OTHER;
  const bool isImage = type == CHAT_TYPE_IMAGE;
  if (!isPost && !isImage && type != CHAT_TYPE_COMMON) return reply(Nothing{});
  // Picture and card are taken only if the type calls for them. A common message that carries
  // imageData, for example, is still built as plain text.
  const Contact partner = request->partner;
  const auto picture = isImage ? request->imageData : nullptr;
  const auto card = isPost ? request->postsChatVo : nullptr;
  const QString body =
      MsgXMLAnalysis::createMsgXml(request->content, chatManager->ownName(), picture.get(), card.get());
  const MessageRoad road = partner ? houseOrders->roadTo(partner, request.get()) : nullptr;
  if (chatManager->sendMessage(body, partner, picture, settled, road, request->keptId)) return reply(Nothing{});
  // The message cannot be stored, and is not sent. If the merchant has left the chat, a hint tells them. If it was a
  // card, PostCardSender does.
  if (partner && !partner->isUse && !isPost) ChatManager::tellOfFailure(*partner);
  reply(Failure{ResultCode::FAIL_CLIENT});
}

// Sends the picture even if the chat window closes meanwhile.
void ChatModel::sendPicture(const SendPictureVo& request, const Answer<Nothing>& answer) {
  // Holds its own pointer to the partner, who may no longer be in an open chat when compression
  // ends. In that case the tip is dropped.
  const auto tell = [this, partner = request.partner](const std::shared_ptr<MsgItem>& tip) {
    if (partner->isUse) broadcast(ChatEvent::SHOW_MESSAGE, partner, tip, chatManager->newMsgId());
  };
  // One handler serves the success event and the three error events. It copies `request`, since
  // the reference is no longer valid once compression finishes later.
  const auto ended = UserSession::instance().bound(bound([=, this](EventObject& event) {
    // The pointer form of any_cast gives null instead of throwing when the event carries something
    // other than a result. That is how errors are told from success.
    const auto* const picture =
        std::any_cast<ImageCompression::Result>(&static_cast<ImageCompressionEvent&>(event).data);
    if (!picture) {
      request.partner->isUse ? tell(MsgItem::tip("图片无法读取，请换一张"))
                             : ChatManager::tellOfFailure(*request.partner);
      return answer(Failure{ResultCode::FAIL_CLIENT});
    }
    // The typed text is cleared only once the message is stored, so after a failure the user still
    // has it. The tip appears only while the chat is in use; otherwise sendMessage() has already
    // told of the failure.
    sendMessage(messageWith(*picture, request), [=](const Outcome<Nothing>& taken) {
      taken ? ChatView::setTyped(*request.partner, {}) : tell(MsgItem::failureTip(Unsent::PICTURE));
      answer(taken);
    });
  }));
  const auto compression = std::make_shared<ImageCompression>();
  // The listeners are added before start(), so an event raised during that call is not missed.
  for (const char* type :
       {ImageCompressionEvent::DATA_HAS_PROBLEM, ImageCompressionEvent::LOADER_IOERROR,
        ImageCompressionEvent::FILESTREAM_IOERROR, ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE})
    compression->addEventListener(type, ended);
  compression->start(request.file, ResourceDirectory::getDictoryByType(ResourceType::IMAGE), request.mostPixels,
                     request.mostPixels);
}

// Reads the input field when compression has ended, not when the picture was chosen, so words
// typed in between go along as the content.
std::shared_ptr<SendMessageVo> ChatModel::messageWith(const ImageCompression::Result& picture,
                                                      const SendPictureVo& request) const {
  const auto message = std::make_shared<SendMessageVo>(
      SendMessageVo{ChatTypeDatas::CHAT_TYPE_IMAGE, ChatView::typedTo(*request.partner), request.partner});
  message->imageData = std::make_shared<ImageUploadData>(ImageUploadData{
      userInfo->selfUid, request.partner->uid, picture.md5, picture.byteArray, picture.imgWidth, picture.imgHeight});
  return message;
}

void ChatModel::simulateMessage(const SimulateMessageVo& request) {
  const Contact& partner = request.partner;
  if (!partner) return;
  const QString& name = partner->nickName().isEmpty() ? partner->account() : partner->nickName();
  const QString body = MsgXMLAnalysis::createMsgXml(request.content, name, nullptr, request.uiyChatVo.get());
  // A time in the future is cut to now. With now = 5000, a request time of 3000 stays 3000, 7000
  // becomes 5000, and 0 becomes 5000. Only a given time sets byTime.
  const qint64 now = Clock::instance().now(), time = request.time > 0 ? std::min(request.time, now) : now;
  chatManager->saveNewMsg(partner, {partner->uid, chatManager->newMsgId(), body, !request.isReceived, time},
                          {.noRecent = true, .byTime = request.time > 0});
}

void ChatModel::showTip(const std::shared_ptr<MessageToShow>& tip) {
  if (tip->partner && tip->msgItem) broadcast(ChatEvent::SHOW_MESSAGE, tip->partner, tip->msgItem, tip->msgid);
}

// Contact and item must not be null: takeOut() and getStoredMessages() dereference both for the
// entries they check.
void ChatModel::cacheMessage(const Contact& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid) {
  messageObjArr.push_back(std::make_shared<MessageToShow>(MessageToShow{contact, item, msgid}));
}

// Removes a message of the merchant's that the chat window has not fetched yet. A customer's message may have the same
// id, and stays.
void ChatModel::takeOut(const QString& uid, const QString& msgid) {
  std::erase_if(messageObjArr, [&](const auto& one) {
    return one->partner->uid == uid && one->msgid == msgid && one->msgItem->isOutgoing;
  });
}

std::shared_ptr<MessageToShow> ChatModel::getMessageToShow(const QString& msgid) {
  const auto found =
      std::find_if(messageObjArr.begin(), messageObjArr.end(), [&](const auto& one) { return one->msgid == msgid; });
  std::shared_ptr<MessageToShow> message;
  if (found != messageObjArr.end()) {
    // Copies the pointer out before erasing, because erase() destroys the entry and invalidates
    // `found`.
    message = *found;
    messageObjArr.erase(found);
  }
  return message;
}

std::vector<ChatMsgData> ChatModel::getStoredMessages(const Contact& partner) {
  std::vector<ChatMsgData> messages = chatManager->history(*partner);
  for (ChatMsgData& one : messages) {
    one.unsent = chatManager->unsentOf(one);
    // A voice message that is still on its way rightly has the sending status, so only the others
    // are checked for repair.
    if (!chatManager->isSending(one.msgid)) repairVoice(one);
  }
  // The window now gets the stored messages of this partner. Remove them from the new messages that it has not fetched
  // yet, or it would fetch them twice. Keep the tips, which are not stored.
  std::erase_if(messageObjArr, [&](const auto& one) {
    return one->partner->uid == partner->uid && one->msgItem->type != ChatTypeDatas::BELL_TYPE_TIP;
  });
  return messages;
}

// If a voice message was being sent when the app ended, marks it as failed, so that a tap sends it again.
void ChatModel::repairVoice(ChatMsgData& record) {
  // A cheap text search that spares most records the XML parsing. The match may come from another
  // attribute, so the parsed item decides below.
  if (!record.isOutgoing || !record.content.contains("status=\"2\"")) return;
  const auto item = MsgXMLAnalysis::getMsgItem(record, userInfo->selfUid, true);
  if (!item->msgVoiceData || item->msgVoiceData->voiceStatus != MsgVoiceData::SENDING) return;
  // saveVoiceStatus() is given no separate message id, so the id has to be in the voice data.
  item->msgVoiceData->voiceMid = record.msgid;
  chatManager->saveVoiceStatus(record.uid, *item->msgVoiceData, MsgVoiceData::SEND_FAILED);
  // The record was read before the status was saved, so its own copy must be changed too, or the
  // window would still show the message as being sent.
  record.content.replace("status=\"2\"", QString("status=\"%1\"").arg(int(MsgVoiceData::SEND_FAILED)));
}

void ChatModel::sendEnded(const QString& uid, const QString& msgid, Unsent unsent) {
  if (unsent != Unsent::MESSAGE) footprints_->delivered(uid, msgid);
}

void ChatModel::setReadMessage(const QString& msgid, const QString& uid) {
  const auto rows = sqlManager->msglog_getByMid(msgid);
  // Several rows can share a message id, so direction and partner pick the right one.
  const auto row =
      std::find_if(rows.begin(), rows.end(), [&](const MsglogRow& one) { return one.isOutgoing && one.uid == uid; });
  if (row == rows.end()) return DLogger::log("Has no this message!");
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(row->content, document)) return;
  // A missing node is harmless in pugixml: its attributes read as empty strings. `bell` can
  // therefore be used here and tested afterwards.
  pugi::xml_node bell = document.document_element().child("bell");
  const auto card = ChatVoFactory::createChatVo(QString::fromUtf8(bell.attribute("type").value()));
  if (!bell || !std::dynamic_pointer_cast<PostChatVo>(card) || !card->xmlToVo(bell)) return;
  pugi::xml_node content = bell.first_child();
  // Adds the attribute only if it is missing, so reading the message again does not produce a
  // second `r`.
  if (!content.attribute("r")) content.append_attribute("r");
  content.attribute("r") = "1";
  // Updates by the row's own id, since the message id may belong to other rows as well.
  MsglogProxy::getInstance().updateContent(row->id, MsgXMLAnalysis::write(document));
}

void ChatModel::changeActivation(bool inForeground) {
  if (!inForeground) {
    voice().stop();
  } else if (partner_) {
    broadcast(ChatEvent::READ_MESSAGE, partner_);
  }
}

// --- The partner

void ChatModel::setFriend(const Contact& partner) {
  partner_ = partner;
  if (!partner_) return;
  const int group = partner_->tid;
  if (group != UserInfoManager::STRANGERS && group != UserInfoManager::BLACK_LIST &&
      group != UserInfoManager::UNVERIFIED)
    return;
  // Each tick looks at partner_ afresh, because it may have been cleared since the last one. The
  // direct call below asks at once instead of leaving the first query to the two-minute timer.
  presence_.repeat(PRESENCE_MS, [this] {
    if (partner_) askPresence(partner_->uid);
  });
  askPresence(partner_->uid);
}

void ChatModel::askPresence(const QString& uid, const std::function<void()>& known) {
  friendTempInfo->queryUserTempInfo({uid}, bound([this, known](const FriendTempInfoManager::People& people) {
                                      if (people.empty()) return;
                                      // Only one uid was asked for, so the first entry is the
                                      // answer. The state is stored before `known` runs.
                                      takePresence(*people.front());
                                      if (known) known();
                                    }));
}

void ChatModel::takePresence(const SimpleFriend& answer) {
  const bool onDesktop = Friend::online(answer.state, 0), onPhone = Friend::online(0, answer.mobileState);
  // The desktop takes precedence. Online on both or on the desktop alone: only the desktop state
  // is passed on. Phone alone: only the phone state. Offline on both: both are passed on, so that
  // neither keeps an old online state.
  const bool tellsDesktop = onDesktop || !onPhone, tellsPhone = !onDesktop;
  // Use the uid of the answer, not `partner_`: another chat may be open by now.
  if (const Contact contact = userInfoManager->getFriend(answer.uid)) {
    if (tellsDesktop) userInfoManager->friendStatusChange(contact, answer.state);
    if (tellsPhone) userInfoManager->friendMobileStatusChange(contact, answer.mobileState);
  } else if (partner_ && partner_->uid == answer.uid) {
    // A partner whom userInfoManager does not know is updated directly. An answer about an unknown
    // user whose chat is no longer the current one matches neither branch and is dropped.
    if (tellsDesktop) partner_->status = answer.state;
    if (tellsPhone) partner_->mobileStatus = answer.mobileState;
  }
}

}  // namespace velmora

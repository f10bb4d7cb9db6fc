#include "chat/talk/ChatModel.h"

#include "chat/cards/ChatCards.h"
#include "chat/cards/ChatVoFactory.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "sql/proxy/MarkProxy.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

template <class Record>
std::shared_ptr<Record> dataOf(const HandleTokenPtr& token) {
  return token->request<std::shared_ptr<Record>>();
}

void lower(QProperty<int>& counter, int count) {
  counter = std::max(0, counter - count);
}

}  // namespace

void ChatModel::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    partner_.reset();
    currentHouseRequirementDjjData.reset();
    messageObjArr.clear();
    presence_.stop();
  });
}

ChatVoice& ChatModel::voice() {
  if (!voice_) {
    voice_ = std::make_unique<ChatVoice>();
    voice_->userInfo = userInfo;
    voice_->chatManager = chatManager;
  }
  return *voice_;
}

const QHash<QString, ChatModel::Step>& ChatModel::steps() {
  static const QHash<QString, Step> table{
      {ChatEvent::SEND_MESSAGE, &ChatModel::sendMessage},
      {ChatEvent::SIMULATE_RECEVIE_MESSAGE, &ChatModel::simulateMessage},
      {ChatEvent::SHOW_TIP, &ChatModel::showTip},
      {ChatEvent::GET_MESSAGE_TO_SHOW, &ChatModel::getMessageToShow},
      {ChatEvent::GET_SQL_MESSAGES, &ChatModel::getStoredMessages},
      {ChatEvent::UPDATE_MESSAGE, &ChatModel::updateMessage},
      {ChatEvent::READ_MESSAGE, &ChatModel::readMessage},
      {ChatEvent::PROCESS_HOUSE_REQUIREMENT, &ChatModel::processHouseRequirement},
      {ChatEvent::GET_USERINFO, &ChatModel::getUserInfo},
      {ChatEvent::ACTIVATE_STATE_CHANGE, &ChatModel::changeActivation},
      {ChatListEvent::CHAT_WINDOW_CLOSE_BTN_CLICK, &ChatModel::closeWindow},
      {ChatEvent::SET_FRINED, &ChatModel::setFriend},
      {ChatEvent::QUERY_FRIEND_TEMP_INFO, &ChatModel::queryPresence},
      {ChatEvent::REMOVE_UPDATA_TIMER, &ChatModel::stopPresence},
      {ChatEvent::GET_FAST_REPLY, &ChatModel::getFastReply},
      {ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE, &ChatModel::checkGuide},
      {ChatEvent::CHECK_YUTJ_GUIDE_STATE, &ChatModel::checkGuide},
      {ChatEvent::CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE, &ChatModel::checkGuide},
      {ChatEvent::CHECK_ZFDJJ_GUIDE_STATE, &ChatModel::checkGuide},
      {ChatEvent::START_UPLOAD_VOICE, &ChatModel::uploadVoice},
      {ChatEvent::START_DOWN_VOICE, &ChatModel::downloadVoice},
      {ChatEvent::VOICE_PLAYSOUND, &ChatModel::playVoice},
      {ChatEvent::STOP_VOICE_MSG, &ChatModel::stopVoice},
  };
  return table;
}

void ChatModel::req(const HandleTokenPtr& token) {
  const Step step = steps().value(token->eventType);
  if (!step) return token->destory();
  (this->*step)(token);
}

// --- Messages

void ChatModel::sendMessage(const HandleTokenPtr& token) {
  using namespace ChatTypeDatas;
  const auto request = dataOf<SendMessageVo>(token);
  if (!request) return token->destory();
  const QString& type = request->type;
  const bool isPost = type == CHAT_TYPE_POSTS_FANGCHAN || type == CHAT_TYPE_POSTS_ZHAOPIN ||
                      type == CHAT_TYPE_POSTS_ERSHOUCHE || type == CHAT_TYPE_POSTS_OTHER;
  const bool isImage = type == CHAT_TYPE_IMAGE;
  if (!isPost && !isImage && type != CHAT_TYPE_COMMON) return token->result(ResultCode::SUCCESS, request);
  const QString body = MsgXMLAnalysis::createMsgXml(request->content, chatManager->ownName(),
                                                    isImage ? request->imageData.get() : nullptr,
                                                    isPost ? request->postsChatVo.get() : nullptr);
  const bool taken = chatManager->sendMessage(body, request->partner);
  token->result(taken ? ResultCode::SUCCESS : ResultCode::FAIL_CLIENT, request);
}

void ChatModel::simulateMessage(const HandleTokenPtr& token) {
  const auto request = dataOf<SimulateMessageVo>(token);
  if (!request || !request->partner) return token->destory();
  const Contact& partner = request->partner;
  const QString& name = partner->nickName().isEmpty() ? partner->account() : partner->nickName();
  const QString body = MsgXMLAnalysis::createMsgXml(request->content, name, nullptr, request->uiyChatVo.get());
  chatManager->saveNewMsg(partner,
                          {partner->uid, chatManager->newMsgId(), body, !request->isReceived, Clock::instance().now()},
                          {.noRecent = true});
  token->result(ResultCode::SUCCESS, request);
}

void ChatModel::showTip(const HandleTokenPtr& token) {
  const auto tip = dataOf<MessageToShow>(token);
  if (!tip || !tip->partner || !tip->msgItem) return token->destory();
  broadcast(ChatEvent::SHOW_MESSAGE, tip->partner, tip->msgItem, tip->msgid);
  token->result(ResultCode::SUCCESS, tip);
}

void ChatModel::cacheMessage(const Contact& contact, const std::shared_ptr<MsgItem>& item, const QString& msgid) {
  messageObjArr.push_back(std::make_shared<MessageToShow>(MessageToShow{contact, item, msgid}));
}

void ChatModel::getMessageToShow(const HandleTokenPtr& token) {
  const QString msgid = token->request<QString>();
  const auto found =
      std::find_if(messageObjArr.begin(), messageObjArr.end(), [&](const auto& one) { return one->msgid == msgid; });
  std::shared_ptr<MessageToShow> message;
  if (found != messageObjArr.end()) {
    message = *found;
    messageObjArr.erase(found);
  }
  token->result(ResultCode::SUCCESS, message);
}

void ChatModel::getStoredMessages(const HandleTokenPtr& token) {
  const auto partner = dataOf<Friend>(token);
  if (!partner) return token->destory();
  std::vector<ChatMsgData> messages = sqlManager->msglog_getByUid(partner->uid);
  for (ChatMsgData& one : messages) repairVoice(one);
  // What was announced up to now is among them.
  std::erase_if(messageObjArr, [&](const auto& one) {
    return one->partner->uid == partner->uid && one->msgItem->type != ChatTypeDatas::BELL_TYPE_TIP;
  });
  token->result(ResultCode::SUCCESS, std::move(messages));
  chatManager->showFailures(partner);
}

// A voice that was on its way when the app ended went nowhere: a tap sends it again.
void ChatModel::repairVoice(ChatMsgData& record) {
  if (!record.isReceived || !record.content.contains("status=\"2\"") || voice().isSending(record.msgid)) return;
  const auto item = MsgXMLAnalysis::getMsgItem(record, userInfo->selfUid, true);
  if (!item->msgVoiceData || item->msgVoiceData->voiceStatus != MsgVoiceData::SENDING) return;
  item->msgVoiceData->voiceMid = record.msgid;
  chatManager->saveVoiceStatus(record.uid, *item->msgVoiceData, MsgVoiceData::SEND_FAILED);
  record.content.replace("status=\"2\"", QString("status=\"%1\"").arg(int(MsgVoiceData::SEND_FAILED)));
}

void ChatModel::updateMessage(const HandleTokenPtr& token) {
  if (const auto request = dataOf<UpdateMessageVo>(token); request && request->partner && request->msgItem)
    for (const MsglogRow& row : sqlManager->msglog_getByMid(request->msgItem->msgid))
      if (row.uid == request->partner->uid && row.isrecrived == request->msgItem->isOutgoing)
        MsglogProxy::getInstance().updateContent(row.id, request->xmlStr);
  token->destory();
}

void ChatModel::setReadMessage(const QString& msgid, const QString& uid) {
  const auto rows = sqlManager->msglog_getByMid(msgid);
  const auto row =
      std::find_if(rows.begin(), rows.end(), [&](const MsglogRow& one) { return one.isrecrived && one.uid == uid; });
  if (row == rows.end()) return ReportLog::mtrace("Has no this message!");
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(row->content, document)) return;
  pugi::xml_node bell = document.document_element().child("bell");
  const auto card = ChatVoFactory::createChatVo(QString::fromUtf8(bell.attribute("type").value()));
  if (!bell || !std::dynamic_pointer_cast<PostChatVo>(card) || !card->xmlToVo(bell)) return;
  pugi::xml_node content = bell.first_child();
  if (!content.attribute("r")) content.append_attribute("r");
  content.attribute("r") = "1";
  MsglogProxy::getInstance().updateContent(row->id, MsgXMLAnalysis::write(document));
}

void ChatModel::readMessage(const HandleTokenPtr& token) {
  if (const auto partner = dataOf<Friend>(token)) broadcast(ChatEvent::READ_MESSAGE, partner);
  token->result(ResultCode::SUCCESS);
}

void ChatModel::processHouseRequirement(const HandleTokenPtr& token) {
  currentHouseRequirementDjjData = dataOf<DJJData>(token);
  token->destory();
}

void ChatModel::getUserInfo(const HandleTokenPtr& token) {
  token->result(ResultCode::SUCCESS, userInfo);
}

void ChatModel::changeActivation(const HandleTokenPtr& token) {
  if (!token->request<bool>()) {
    voice().stop();
  } else if (partner_) {
    const int count = partner_->msgNum;
    lower(UnReadNews::getInstance().msgNewsNum, count);
    if (const auto group = userInfo->teamData.value(userInfo->teamMap.value(partner_->tid, -1)))
      lower(group->msgNum, count);
    partner_->msgNum = 0;
    notificationManager->clearAllNotification(NotificationExtentionManager::CHAT_MESSAGE);
  }
  token->destory();
}

void ChatModel::closeWindow(const HandleTokenPtr& token) {
  broadcast(ChatListEvent::UPDATA_ZUJI_LIST_BY_CHAT_WINDOW);
  token->destory();
}

// --- The partner, quick replies and guides

void ChatModel::setFriend(const HandleTokenPtr& token) {
  partner_ = dataOf<Friend>(token);
  token->destory();
  if (!partner_) return;
  const int group = partner_->tid;
  if (group != UserInfoManager::STRANGERS && group != UserInfoManager::BLACK_LIST &&
      group != UserInfoManager::UNVERIFIED)
    return;
  presence_.repeat(PRESENCE_MS, [this] {
    if (partner_) askPresence(partner_->uid);
  });
  askPresence(partner_->uid);
}

void ChatModel::queryPresence(const HandleTokenPtr& token) {
  askPresence(token->request<QString>());
  token->destory();
}

void ChatModel::stopPresence(const HandleTokenPtr& token) {
  presence_.stop();
  token->result(ResultCode::SUCCESS);
}

void ChatModel::askPresence(const QString& uid) {
  friendTempInfo->queryUserTempInfo({uid}, bound([this](const FriendTempInfoManager::People& people) {
                                      if (!people.empty()) takePresence(*people.front());
                                    }));
}

void ChatModel::takePresence(const SimpleFriend& answer) {
  const bool onDesktop = Friend::online(answer.state, 0), onPhone = Friend::online(0, answer.mobileState);
  const bool tellsDesktop = onDesktop || !onPhone, tellsPhone = !onDesktop;
  // By his uid: another chat may be open by now.
  if (const Contact contact = userInfoManager->getFriend(answer.uid)) {
    if (tellsDesktop) userInfoManager->friendStatusChange(contact, answer.state);
    if (tellsPhone) userInfoManager->friendMobileStatusChange(contact, answer.mobileState);
  } else if (partner_ && partner_->uid == answer.uid) {
    if (tellsDesktop) partner_->status = answer.state;
    if (tellsPhone) partner_->mobileStatus = answer.mobileState;
  }
}

void ChatModel::getFastReply(const HandleTokenPtr& token) {
  token->result(ResultCode::SUCCESS, sqlManager->fastreply_get());
}

// Each guide is shown once to each user.
void ChatModel::checkGuide(const HandleTokenPtr& token) {
  static const QHash<QString, QString> marks{
      {ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE, "quick_button_guide"},
      {ChatEvent::CHECK_YUTJ_GUIDE_STATE, "yhtj_guide"},
      {ChatEvent::CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE, "zfdjj_timeadd_guide"},
      {ChatEvent::CHECK_ZFDJJ_GUIDE_STATE, "zfdjj_guide"},
  };
  const QString mark = marks.value(token->eventType);
  const bool isNew = MarkProxy::getInstance().selectMarkByKey(mark).empty();
  if (isNew) MarkProxy::getInstance().updataMark(mark, false);
  token->result(ResultCode::SUCCESS, isNew);
}

// --- Voices

void ChatModel::uploadVoice(const HandleTokenPtr& token) {
  if (const auto request = dataOf<UploadVoiceVo>(token)) return voice().startUpload(*request, partner_, token);
  token->destory();
}

void ChatModel::downloadVoice(const HandleTokenPtr& token) {
  if (const auto request = dataOf<DownVoiceVo>(token)) voice().startDownload(*request, partner_);
  token->destory();
}

void ChatModel::playVoice(const HandleTokenPtr& token) {
  if (const auto request = dataOf<PlayVoiceVo>(token)) voice().playSound(*request, partner_);
  token->destory();
}

void ChatModel::stopVoice(const HandleTokenPtr& token) {
  voice().stop();
  token->result(ResultCode::SUCCESS);
}

}  // namespace velmora

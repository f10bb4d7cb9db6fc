#include "chat/cards/ChatOpeners.h"

#include "chat/ChatReports.h"
#include "chat/cards/ActionQueue.h"
#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "events/ReportLogData.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Null also for a message that holds one but is shown as something else: answering would write over its words.
std::shared_ptr<UiyFKZJChatVo> footprintIn(const MsgItem& message) {
  if (message.type != ChatTypeDatas::BELL_TYPE_FKZJ) return nullptr;
  return std::dynamic_pointer_cast<UiyFKZJChatVo>(message.msgBellData);
}

void reportUse(const char* key) {
  ReportLog::startReport(UserInfo::getInstance().selfUid, key);
}

}  // namespace

void ChatOpeners::open(const ChatViewInfo& info, bool isFirstChat) {
  awaitsFirstWord_ = info.yhtjData && isFirstChat;
  if (info.businessData) showFootprints(*info.businessData);
  if (info.zntjData) answerRecommendation(*info.zntjData);
  if (info.yhtjData) showSelectedCustomer(*info.yhtjData);
  if (info.carData && isFirstChat) askAboutCar(*info.carData);
}

void ChatOpeners::merchantWrote(const MsgItem& message) {
  if (!message.msgVoiceData && std::exchange(awaitsFirstWord_, false)) {
    reportUse(ReportLogData::REPLY_YONGHUTUIJIAN);
    if (std::dynamic_pointer_cast<PostChatVo>(message.msgBellData))
      reportUse(ReportLogData::REPLY_BYPOSTS_YONGHUTUIJIAN);
  }
  answerFootprints(message);
}

void ChatOpeners::showNote(const std::shared_ptr<BaseChatVo>& card) {
  window_.ask(ChatEvent::SIMULATE_RECEVIE_MESSAGE,
              SimulateMessageVo{.partner = window_.partner(), .content = card->title, .uiyChatVo = card});
}

// --- Recommended customers, and sellers of cars

void ChatOpeners::answerRecommendation(const ChatViewInfo::Recommendation& wish) {
  const auto note = std::make_shared<UiyZNTJChatVo>();
  note->title = wish.title;
  note->houseType = wish.houseType;
  showNote(note);

  const auto isRecommended = std::make_shared<bool>();
  const auto conclude = [this, isRecommended] {
    if (!*isRecommended) return;
    closingTip_.start(ActionQueue::PAUSE_MS, [this] { window_.showTip("房源已推荐，与客户进行会话吧~"); });
  };
  const int concession = Concession::granted(wish.concession).value_or(Concession::NOT_CHOSEN);
  const bool hasMessage = !wish.msg.isEmpty();
  PostCardVo house{window_.partner(), wish.postID, PostChatVo::FROM_RECOMMENDATION, concession};
  house.then = wish.onceSent;
  window_.ask(ChatEvent::SEND_POST_CARD, house, [=](const Outcome<Nothing>& sent) {
    *isRecommended = bool(sent);
    if (!hasMessage) conclude();
  });
  if (hasMessage) window_.sendText(ChatEvent::SEND_IN_TURN, wish.msg, conclude);
}

void ChatOpeners::showSelectedCustomer(const ChatViewInfo::SelectedCustomer& customer) {
  if (customer.markread != -1) return;
  const auto note = std::make_shared<UiyYHTJChatVo>();
  note->title = customer.message;
  showNote(note);
  window_.ask(ChatEvent::CHECK_YUTJ_GUIDE_STATE, {}, [this](const Outcome<bool>& isDue) {
    if (isDue && *isDue) window_.chatViewOperate->myChatTab->setInfosTipShown(true);
  });
}

void ChatOpeners::askAboutCar(const ChatViewInfo::Car& car) {
  if (!car.infoid.isEmpty())
    window_.ask(ChatEvent::SEND_POST_CARD, PostCardVo{window_.partner(), car.infoid, PostChatVo::FROM_CAR});
  else if (!car.message.isEmpty())
    window_.sendText(ChatEvent::SEND_MESSAGE, "您好，我看了您的：" + car.message);
}

// --- Footprints

void ChatOpeners::showFootprints(const ChatViewInfo::Footprints& visits) {
  lastVisited_ = visits.last.postID;
  QSet<QString> shown;
  for (const auto& message : window_.messageData->toVector())
    if (const auto footprint = footprintIn(*message)) shown.insert(footprint->postID);
  std::vector<ChatViewInfo::Post> oldestFirst(visits.extendData.rbegin(), visits.extendData.rend());
  oldestFirst.push_back(visits.last);
  for (const ChatViewInfo::Post& post : oldestFirst) {
    if (shown.contains(post.postID)) continue;
    shown.insert(post.postID);
    const auto note = std::make_shared<UiyFKZJChatVo>();
    note->title = post.title;
    note->postID = post.postID;
    showNote(note);
  }
  window_.offerGuide(ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE, "resource3_0/guide/quickAnswer.png");
}

void ChatOpeners::quickAnswer(const std::shared_ptr<MsgItem>& footprint) {
  const auto card = footprintIn(*footprint);
  if (!card || !card->isOpen() || card->isAnswering) return;
  const auto setAnswering = [=, this](bool isAnswering) {
    card->isAnswering = isAnswering;
    quickAnswers_ += isAnswering ? 1 : -1;
    window_.messageList->updateRenderer(*footprint);
  };
  setAnswering(true);
  reportUse(ReportLogData::QUICK_ANSWER_BUTTON);
  PostCardVo post{window_.partner(), card->postID, PostChatVo::FROM_FOOTPRINT};
  post.onceSent = answered(footprint);
  window_.ask(ChatEvent::SEND_POST_CARD, post, [=](const Outcome<Nothing>& sent) {
    if (sent) card->isAnswered = "1";
    setAnswering(false);
  });
}

// Whatever the merchant writes answers all footprints, and the post that was visited last follows it once.
void ChatOpeners::answerFootprints(const MsgItem& answer) {
  std::vector<UpdateMessageVo> updates;
  for (const auto& message : window_.messageData->toVector()) {
    const auto card = footprintIn(*message);
    if (!card || !card->isOpen()) continue;
    updates.push_back(answered(message));
    card->isAnswered = "1";
    window_.messageList->updateRenderer(*message);
  }
  if (updates.empty()) return;
  window_.ask(ChatEvent::UPDATE_MESSAGE, updates);
  const auto post = std::dynamic_pointer_cast<PostChatVo>(answer.msgBellData);
  const bool hasItsPost =
      quickAnswers_ > 0 || (post && (post->sendType == PostChatVo::FROM_FOOTPRINT || post->postID == lastVisited_));
  // An order takes one answer only.
  if (!hasItsPost && !lastVisited_.isEmpty() && !window_.order.hasOrder())
    window_.ask(ChatEvent::SEND_POST_CARD, PostCardVo{window_.partner(), lastVisited_, PostChatVo::FROM_FOOTPRINT});
}

UpdateMessageVo ChatOpeners::answered(const std::shared_ptr<MsgItem>& footprint) const {
  UiyFKZJChatVo card = *footprintIn(*footprint);
  card.isAnswered = "1";
  const Friend& partner = *window_.partner();
  const QString& name = partner.nickName().isEmpty() ? partner.account() : partner.nickName();
  return {window_.partner(), footprint, MsgXMLAnalysis::createMsgXml(card.title, name, nullptr, &card)};
}

}  // namespace velmora

#include "chat/cards/ChatOpeners.h"

#include "chat/Reports.h"
#include "chat/cards/ChatCards.h"
#include "chat/cards/PostCardSender.h"
#include "chat/view/ChatView.h"
#include "events/Reports.h"
#include "utils/ReportLog.h"

namespace velmora {

void ChatOpeners::open(const ChatViewInfo& info, bool isFirstChat) {
  awaitsFirstWord_ = info.yhtjData && isFirstChat;
  window_.request(ChatEvent::SHOW_FOOTPRINTS, FootprintsVo{window_.partner(), info.businessData});
  if (info.businessData)
    window_.offerGuide(ChatEvent::CHECK_QUICK_BUTTON_GUIDE_STATE, "resource3_0/guide/quickAnswer.png");
  if (info.zntjData) answerRecommendation(*info.zntjData);
  if (info.yhtjData) showSelectedCustomer(*info.yhtjData);
  if (info.carData && isFirstChat) askAboutCar(*info.carData);
  if (!info.note.isEmpty() && isFirstChat) window_.showTip(info.note);
}

void ChatOpeners::merchantWrote(const MsgItem& message) {
  if (message.msgVoiceData || !std::exchange(awaitsFirstWord_, false)) return;
  ReportLog::report(ReportLogData::REPLY_YONGHUTUIJIAN);
  if (std::dynamic_pointer_cast<PostChatVo>(message.msgBellData))
    ReportLog::report(ReportLogData::REPLY_BYPOSTS_YONGHUTUIJIAN);
}

void ChatOpeners::showNote(const std::shared_ptr<BaseChatVo>& card, qint64 time) {
  window_.request(
      ChatEvent::SIMULATE_RECEVIE_MESSAGE,
      SimulateMessageVo{.partner = window_.partner(), .content = card->title, .uiyChatVo = card, .time = time});
}

// --- The start of a chat with a recommended customer (who looks for a house), with a selected customer (whose message
// the site has passed on), or with somebody who has published a post about a car

void ChatOpeners::answerRecommendation(const ChatViewInfo::Recommendation& wish) {
  const auto note = std::make_shared<UiyZNTJChatVo>();
  note->title = wish.title;
  note->houseType = wish.houseType;
  showNote(note);

  PostCardVo house{window_.partner(), wish.postID, PostChatVo::FROM_RECOMMENDATION,
                   Concession::granted(wish.concession).value_or(Concession::NOT_CHOSEN)};
  house.words = wish.msg;
  house.then = wish.onceSent;
  window_.request(ChatEvent::SEND_POST_CARD, house, [this](const Outcome<Nothing>& sent) {
    // Do not add the tip below if the card was sent as the answer to a house order: the chat then shows the result of
    // that answer.
    if (!sent || window_.order.hasOrder()) return;
    closingTip_.start(PostCardSender::PAUSE_MS, [this] { window_.showTip("房源已推荐，与客户进行会话吧~"); });
  });
}

void ChatOpeners::showSelectedCustomer(const ChatViewInfo::SelectedCustomer& customer) {
  if (customer.markread != -1) return;
  const auto note = std::make_shared<UiyYHTJChatVo>();
  note->title = customer.message;
  showNote(note, customer.time);
  window_.request(ChatEvent::CHECK_YUTJ_GUIDE_STATE, {}, [this](const Outcome<bool>& isDue) {
    if (isDue && *isDue) window_.chatViewOperate->showInfosTip();
  });
}

void ChatOpeners::askAboutCar(const ChatViewInfo::Car& car) {
  if (!car.infoid.isEmpty())
    window_.request(ChatEvent::SEND_POST_CARD, PostCardVo{window_.partner(), car.infoid, PostChatVo::FROM_CAR});
  else if (!car.message.isEmpty())
    window_.sendText("您好，我看了您的：" + car.message);
}

// --- Footprints: the partner's visits to the merchant's posts

void ChatOpeners::quickAnswer(const std::shared_ptr<MsgItem>& footprint) {
  const auto card = UiyFKZJChatVo::in(*footprint);
  if (!card || !card->isOpen()) return;
  ReportLog::report(ReportLogData::QUICK_ANSWER_BUTTON);
  const PostCardVo post{window_.partner(), card->postID, PostChatVo::FROM_FOOTPRINT};
  window_.request(ChatEvent::SEND_POST_CARD, post, [=, this](const Outcome<Nothing>& sent) {
    if (!sent) return;
    card->isAnswered = "1";
    window_.messageList->updateRenderer(*footprint);
  });
}

void ChatOpeners::answered(int place) {
  for (int i = 0; i < place; ++i) {
    const auto message = window_.messageData->at(i);
    const auto card = UiyFKZJChatVo::in(*message);
    if (!card || !card->isOpen()) continue;
    card->isAnswered = "1";
    window_.messageList->updateRenderer(*message);
  }
}

}  // namespace velmora

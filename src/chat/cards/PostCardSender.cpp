#include "chat/cards/PostCardSender.h"

#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/talk/ChatModel.h"
#include "chat/view/ChatView.h"
#include "events/Reports.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"
#include "utils/Thumbnail.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr char CARD_NOT_SENT[] = "发送消息失败";

using CardPointer = std::shared_ptr<PostChatVo>;

CardPointer listingCard(const Json& post, const PostCardVo& request) {
  const auto card = std::make_shared<PostsFCChatVo>();
  card->communityName = post["n"].text();
  card->cateID = post["t"].text();
  card->price = post["p"].text();
  card->area = post["a"].text();
  card->houseType = post["ht"].text();
  if (Concession::isGranted(request.concession)) card->concession = QString::number(request.concession);
  return card;
}

CardPointer jobCard(const Json& post, const PostCardVo&) {
  const auto card = std::make_shared<PostsZPChatVo>();
  card->jobType = post["j"].text();
  card->updateTime = post["d"].text();
  return card;
}

CardPointer carCard(const Json& post, const PostCardVo&) {
  const auto card = std::make_shared<PostsESCChatVo>();
  card->price = post["p"].text();
  card->info = post["ic"].text() + '/' + post["iy"].text() + '/' + post["im"].text();
  return card;
}

CardPointer otherCard(const Json&, const PostCardVo&) {
  return std::make_shared<PostsOtherChatVo>();
}

// The kinds of posts, by the server's post type: the first entry is for type 1. The last entry is also for all unknown
// types.
constexpr struct PostKind {
  CardPointer (*card)(const Json& post, const PostCardVo& request);
  const char* chatType;
  const char* report;
} POST_KINDS[] = {{listingCard, ChatTypeDatas::CHAT_TYPE_POSTS_FANGCHAN, ReportLogData::SEND_FANGCHAN_POSTS},
                  {jobCard, ChatTypeDatas::CHAT_TYPE_POSTS_ZHAOPIN, ReportLogData::SEND_ZHAOPIN_POSTS},
                  {carCard, ChatTypeDatas::CHAT_TYPE_POSTS_ERSHOUCHE, ReportLogData::SEND_ERSHOUCHE_POSTS},
                  {otherCard, ChatTypeDatas::CHAT_TYPE_POSTS_OTHER, ReportLogData::SEND_POSTS}};

const PostKind& kindOfPost(const Json& post) {
  const int type = post["type"].toInt(), last = std::size(POST_KINDS);
  return POST_KINDS[(type >= 1 && type <= last ? type : last) - 1];
}

// Turns the server's answer about a post into a message with the post's card. Fails if the answer contains no post, for
// example because the post was deleted.
Outcome<std::shared_ptr<SendMessageVo>> messageOf(const Json& post, const PostCardVo& request) {
  if (post["id"].text().isEmpty() || post["c"].text().isEmpty())
    return Failure{ResultCode::FAIL_OTHER_SERVER, post["errMsg"].text()};
  const PostKind& kind = kindOfPost(post);
  const CardPointer card = kind.card(post, request);
  card->title = post["c"].text();
  card->postID = post["id"].text();
  // Copy the addresses unchanged: another client may not recognise a different spelling. They are checked when the card
  // is tapped.
  card->postUrl = post["l"].text();
  card->post_m_Url = post["m"].text();
  if (const QString picture = thumbnailOf(post["u"].text()); !webLink(picture).isEmpty()) card->picUrl = picture;
  card->sendType = request.sendType;
  ReportLog::report(kind.report);
  return std::make_shared<SendMessageVo>(SendMessageVo{kind.chatType, card->title, request.partner, card});
}

QString concessionLine(int tenths) {
  if (tenths == Concession::NO_FEE) return "此房免中介费";
  return QString("此房享受中介费<font color=\"#1E90FF\">%1</font>折优惠").arg(tenths);
}

// Tells the merchant that a card was not sent. Says nothing of a card that the app has sent by itself: the merchant
// would think that their own message had failed.
void tellOfFailure(const PostCardVo& request, const QString& words) {
  if (request.isByItself) return;
  request.partner->isUse ? showWarning(words) : ChatManager::tellOfFailure(*request.partner);
}

}  // namespace

// Returns a card of this post that is still being sent and also fulfils this request, so that the customer does not get
// it twice. Returns null if there is none.
// - An answer to a visit is fulfilled by any card of the post.
// - Any other request is fulfilled only by an equal or an automatic card whose content is still being fetched. A card
//   with its content is already visible in the chat. If the merchant sends the post again nevertheless, they want a
//   second card.
PostCardSender::CardPtr PostCardSender::find(const PostCardVo& request) const {
  const auto found = std::ranges::find_if(underWay_, [&](const CardPtr& card) {
    const PostCardVo& other = card->request;
    const bool isSame = other.sendType == request.sendType && other.concession == request.concession;
    return other.partner->uid == request.partner->uid && other.postID == request.postID &&
           (request.sendType == PostChatVo::FROM_FOOTPRINT || (!card->isFetched && (isSame || other.isByItself)));
  });
  return found == underWay_.end() ? nullptr : *found;
}

void PostCardSender::sendCard(const PostCardVo& request, const Reply<Nothing>& reply) {
  CardPtr card = find(request);
  const bool isNew = !card;
  if (isNew) underWay_.push_back(card = std::make_shared<Card>());
  // The merchant's own request replaces an automatic one, because it may grant a discount.
  if (isNew || card->request.isByItself) card->request = request;
  if (request.then) card->thens.push_back(request.then);
  card->replies.push_back(request.words.isEmpty() ? reply : followUp(request, reply));
  if (request.sendType == PostChatVo::FROM_LIST && !card->isFetched) {
    picked_[request.partner->uid] = card;
    callLater(WORDS_MS, bound([=, this] { letWordsGo(card); }));
  }
  if (isNew) fetch(card);
}

void PostCardSender::fetch(const CardPtr& card) {
  web_.get("/misc/getpostinfo", {{"postid", card->request.postID}})
      .within(WebCalls::ANSWER_MS)
      .readPage([card](const Json& post) { return messageOf(post, card->request); },
                [=, this](const Outcome<Message>& message) {
                  message ? send(card, *message)
                          : fail(card, message.failure(), textOf(message.failure(), CARD_NOT_SENT));
                });
}

void PostCardSender::send(const CardPtr& card, const Message& message) {
  card->isFetched = true;
  const auto* const house = dynamic_cast<const PostsFCChatVo*>(message->postsChatVo.get());
  const auto tenths = house ? Concession::granted(house->concession) : std::nullopt;
  const auto taken = [=, this](const Outcome<Nothing>& outcome) {
    if (!outcome) fail(card, outcome.failure(), CARD_NOT_SENT);
  };
  const auto settled = [=, this](bool accepted) {
    if (!accepted) return end(card, Failure{ResultCode::FAIL_NETWORK});
    for (const auto& then : card->thens) then();
    if (tenths)
      chat_.simulateMessage(
          {.isReceived = false, .partner = card->request.partner, .content = concessionLine(*tenths)});
    end(card, Nothing());
  };
  chat_.sendMessage(message, taken, bound(settled));
  // Send the merchant's texts that wait for the card. But with a discount, they wait longer: the note about the
  // discount comes first.
  if (!tenths) letWordsGo(card);
}

void PostCardSender::fail(const CardPtr& card, const Failure& failure, const QString& words) {
  tellOfFailure(card->request, words);
  end(card, failure);
}

void PostCardSender::end(const CardPtr& card, const Outcome<Nothing>& outcome) {
  letWordsGo(card);
  std::erase(underWay_, card);
  for (const Reply<Nothing>& reply : std::exchange(card->replies, {})) reply(outcome);
}

bool PostCardSender::answersVisit(const Friend& customer, const QString& postID) const {
  return std::ranges::any_of(underWay_, [&](const CardPtr& card) {
    const PostCardVo& request = card->request;
    return request.partner->uid == customer.uid &&
           (request.postID == postID || request.sendType == PostChatVo::FROM_FOOTPRINT);
  });
}

// --- The merchant's texts about a card

void PostCardSender::sendMessage(const Message& message, const Reply<Nothing>& reply) {
  const CardPtr card = message->partner ? picked_.value(message->partner->uid) : nullptr;
  if (card) message->keptId = chat_.chatManager->keepWords(message->partner, message->content);
  if (message->keptId.isEmpty()) return chat_.sendMessage(message, reply);
  card->words.push_back(message);
  reply(Nothing{});
}

void PostCardSender::letWordsGo(const CardPtr& card) {
  picked_.removeIf([&](const auto& last) { return last.value() == card; });
  for (const Message& words : std::exchange(card->words, {})) chat_.sendMessage(words, [](const auto&) {});
}

Reply<Nothing> PostCardSender::followUp(const PostCardVo& request, const Reply<Nothing>& reply) {
  const auto words =
      std::make_shared<SendMessageVo>(SendMessageVo{ChatTypeDatas::CHAT_TYPE_COMMON, request.words, request.partner});
  words->keptId = chat_.chatManager->keepWords(request.partner, request.words);
  if (words->keptId.isEmpty()) {
    ChatView::comeBack(*request.partner, request.words, Clock::instance().now());
    return reply;
  }
  return [=, this](const Outcome<Nothing>& sent) {
    if (sent) return callLater(PAUSE_MS, bound([=, this] { chat_.sendMessage(words, reply); }));
    chat_.chatManager->sendEnded(words->partner, words->keptId, Unsent::MESSAGE);
    reply(sent);
  };
}

}  // namespace velmora

#include "chat/cards/PostCardSender.h"

#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/talk/ChatModel.h"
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

// By the post's "type", from 1. The last one is for every other as well.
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

// A page that tells of no post is a refusal, and says why if the post is deleted.
Outcome<std::shared_ptr<SendMessageVo>> messageOf(const Json& post, const PostCardVo& request) {
  if (post["id"].text().isEmpty() || post["c"].text().isEmpty())
    return Failure{ResultCode::FAIL_OTHER_SERVER, post["errMsg"].text()};
  const PostKind& kind = kindOfPost(post);
  const CardPointer card = kind.card(post, request);
  card->title = post["c"].text();
  card->postID = post["id"].text();
  // As they came: another client may not know them in another spelling. Whoever opens them judges them.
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

// What the app adds by itself he does not miss: he would take it for a failure of his words.
void tellOfFailure(const PostCardVo& request, const QString& words) {
  if (request.isByItself) return;
  request.partner->isUse ? tellEnd(words, false) : ChatManager::tellOfFailure(*request.partner);
}

}  // namespace

void PostCardSender::sendCard(const PostCardVo& request, const Reply<Nothing>& reply) {
  const auto card = std::make_shared<Card>(Card{request, {reply}});
  for (const CardPtr& other : std::vector(underWay_)) {
    if (other->isDropped || other->request.partner->uid != request.partner->uid) continue;
    if (other->request.postID != request.postID) continue;
    // The window may have been opened anew since the first tap, or the app has added it to his words.
    // Once the card stands in the chat, he wants another one.
    const bool isSame = !other->isStored && other->request.sendType == request.sendType &&
                        other->request.concession == request.concession;
    if (isSame || request.sendType == PostChatVo::FROM_FOOTPRINT) {
      other->request.isByItself &= request.isByItself;
      std::erase(underWay_, other);
      underWay_.push_back(other);
      return other->replies.push_back([then = request.then, reply](const Outcome<Nothing>& sent) {
        if (sent && then) then();
        reply(sent);
      });
    }
    // What he sends himself may bring a discount.
    if (other->request.isByItself) other->isDropped = true;
  }
  underWay_.push_back(card);
  // A chat that holds nothing begins with the car, also after a restart.
  if (!request.isByItself && request.sendType != PostChatVo::FROM_CAR)
    card->place = chat_.chatManager->holdPlace(request.partner, "[帖子]");
  const auto fetched = [=, this, place = queue_.promise()](const Outcome<std::shared_ptr<SendMessageVo>>& message) {
    if (!message && !card->isDropped) tellOfFailure(card->request, textOf(message.failure(), CARD_NOT_SENT));
    if (message && !card->isDropped) return place([=, this](const auto& ended) { send(card, *message, ended); });
    place(nullptr);
    end(card, message ? Outcome<Nothing>(Nothing()) : message.failure());
  };
  web_.get("/misc/getpostinfo", {{"postid", request.postID}})
      .readPage([request](const Json& post) { return messageOf(post, request); }, fetched);
}

void PostCardSender::send(const CardPtr& card, const std::shared_ptr<SendMessageVo>& message,
                          const std::function<void()>& ended) {
  const std::shared_ptr<Friend> partner = card->request.partner;
  if (card->isDropped) {
    end(card, Nothing());
    return ended();
  }
  const auto* const house = dynamic_cast<const PostsFCChatVo*>(message->postsChatVo.get());
  const auto tenths = house ? Concession::granted(house->concession) : std::nullopt;
  const auto goOn = [=, this, waits = std::make_shared<bool>(true)] {
    if (!std::exchange(*waits, false)) return;
    patience_.stop();
    ended();
  };
  const auto taken = [=, this](const Outcome<Nothing>& outcome) {
    releasePlace(*card);
    card->isStored = bool(outcome);
    if (outcome) return tenths ? void() : goOn();
    tellOfFailure(card->request, CARD_NOT_SENT);
    end(card, outcome);
    goOn();
  };
  patience_.start(LINE_MS, goOn);
  chat_.sendMessage(
      message, bound(taken), bound([=, this](bool accepted) {
        if (accepted && card->request.then) card->request.then();
        if (accepted && tenths)
          chat_.simulateMessage({.isReceived = false, .partner = partner, .content = concessionLine(*tenths)});
        end(card, accepted ? Outcome<Nothing>(Nothing()) : Failure{ResultCode::FAIL_NETWORK});
        goOn();
      }));
}

void PostCardSender::end(const CardPtr& card, const Outcome<Nothing>& outcome) {
  std::erase(underWay_, card);
  releasePlace(*card);
  card->outcome = outcome;
  for (const Reply<Nothing>& reply : std::exchange(card->replies, {})) reply(outcome);
}

void PostCardSender::releasePlace(Card& card) {
  if (!card.place.isEmpty()) chat_.chatManager->releasePlace(*card.request.partner, std::exchange(card.place, {}));
}

bool PostCardSender::answersVisit(const Friend& customer, const QString& postID) const {
  return std::ranges::any_of(underWay_, [&](const CardPtr& card) {
    const PostCardVo& request = card->request;
    return request.partner->uid == customer.uid &&
           (request.postID == postID || request.sendType == PostChatVo::FROM_FOOTPRINT);
  });
}

void PostCardSender::sendMessage(const std::shared_ptr<SendMessageVo>& message, const Reply<Nothing>& reply) {
  // The answer to a visit stands for itself.
  const QString uid = message->partner ? message->partner->uid : QString();
  const auto last = std::find_if(underWay_.rbegin(), underWay_.rend(), [&](const CardPtr& one) {
    return one->request.partner->uid == uid && one->request.sendType != PostChatVo::FROM_FOOTPRINT;
  });
  const bool hasCard = last != underWay_.rend();
  if (!hasCard && !waiting_.contains(uid)) return chat_.sendMessage(message, reply);
  const QString place = chat_.chatManager->holdPlace(message->partner, message->content, /*isShown=*/true);
  if (hasCard)
    message->first = [card = *last](const Reply<Nothing>& then) {
      card->outcome ? then(*card->outcome) : card->replies.push_back(then);
    };
  waiting_ += uid;
  queue_.add([=, this](const auto& ended) {
    waiting_.removeOne(uid);
    chat_.sendMessage(message, [=, this](const Outcome<Nothing>& sent) {
      if (sent) chat_.chatManager->releasePlace(*message->partner, place);
      const bool isKept = sent || chat_.chatManager->leavePlace(message->partner, place);
      reply(isKept ? Nothing{} : sent);
      ended();
    });
  });
}

}  // namespace velmora

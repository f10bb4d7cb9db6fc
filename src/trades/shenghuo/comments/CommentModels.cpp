/*
 * Answers the requests about comments by calling the shop service and converting its JSON with
 * CommentReaders. The constructors bind each request to its handler, and the outcome goes back to
 * whoever asked. Reading requests pass through explained(), which logs refusals, while the
 * merchant's answer is registered as a change with its own handling of failures.
 */
#include "shenghuo/comments/CommentModels.h"

#include "model/Chat.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "shenghuo/comments/CommentReaders.h"

namespace velmora {
namespace {

constexpr int NO_COMMENTS = 1;  // the service's code for a first page without comments

// Wraps `reply`: a refusal by the server is logged, and an unreadable answer becomes a failure with a text for the
// merchant.
template <class Data>
Reply<Data> explained(const Reply<Data>& reply, const QString& remark = {}) {
  // The lambda holds copies of the reply and the remark, because the outcome arrives after this
  // function has returned. Logging does not stop the outcome: success and failure both reach the
  // reply.
  const Reply<Data> logged = [reply, remark](const Outcome<Data>& outcome) {
    if (!outcome && outcome.failure().code == ResultCode::FAIL_OTHER_SERVER)
      DLogger::log("错误码：" + QString::number(outcome.failure().serverCode) + ";错误信息：" + outcome.failure().text +
                   remark);
    reply(outcome);
  };
  return sayingIfUnreadable(CommentReaders::UNREADABLE, logged);
}

}  // namespace

CommentsListModel::CommentsListModel() {
  using namespace CommentEvent;
  serve(GET_COMMENT_NEW_INFO, &CommentsListModel::fetchFirstPage);
  serve(GET_COMMENT_LIST_INFO, [this](const PageQuery<QString>& page, auto answer) {
    list(page).read(CommentReaders::pageOf, explained(answer));
  });
  serve(GET_COMMENT_SYNTHESIZE_INFO,
        [this](auto answer) { site_.get("getshopplus").read(CommentReaders::ratingOf, explained(answer)); });
  serve(SHEvent::DESK_COMMENT_LIST_REQUEST, &CommentsListModel::fetchLatest);
  serve(ANNOUNCE_COMMENT, &CommentsListModel::notificationMsg);
}

Call CommentsListModel::list(const PageQuery<QString>& page) {
  return site_.get("getshopcomment", {{"num", page.number}, {"size", page.size}, {"condition", page.filter}});
}

// Turns the code for "no comments" into a successful, empty page. This happens before explained()
// sees the outcome, so a shop without comments causes neither a log entry nor an error. Later
// pages do not get this treatment.
void CommentsListModel::fetchFirstPage(const PageQuery<QString>& page, const Answer<Page<CommentInfoVO>>& answer) {
  list(page).read(CommentReaders::pageOf, [reply = explained(answer)](const Outcome<Page<CommentInfoVO>>& first) {
    if (!first && first.failure().serverCode == NO_COMMENTS) return reply(Page<CommentInfoVO>());
    reply(first);
  });
}

// Asks for a page with a single row. An empty page makes latestOf return nullopt, so the caller
// gets a failure instead of a null comment. The title can be overwritten because pageOf() has just
// created this record and no list shares it.
void CommentsListModel::fetchLatest(const Answer<CommentPtr>& answer) {
  const auto latestOf = [](const Json& rows) -> std::optional<CommentPtr> {
    const auto page = CommentReaders::pageOf(rows);
    if (!page || page->rows.empty()) return std::nullopt;
    page->rows.front()->commenttitle = "我的评价";
    return page->rows.front();
  };
  list({.number = 1, .size = 1}).read(latestOf, explained(answer, "获取最新评价消息失败"));
}

// Needs notificationManager, which is set from outside after construction. The subtype is what the
// controller compares when the notification is tapped, to open the screen of comments.
void CommentsListModel::notificationMsg() {
  QProperty<int>& unread = UnReadNews::getInstance().systemNewsNum;
  unread = unread + 1;
  notificationManager->showNotification("您有一条新评价", NotificationExtentionManager::SYSTEM_MESSAGE, {},
                                        SkipSubType::SH_COMMENT_MSG);
}

CommentDetailModel::CommentDetailModel() {
  serve(CommentEvent::GET_COMMENT_DETAIL_INFO, &CommentDetailModel::getTalk);
  defineAnswer();
}

void CommentDetailModel::getTalk(const QString& id, const Reply<CommentTalk>& reply) {
  site_.get("loadcomment", {{"id", id}}).read(CommentReaders::convertToVo, explained(reply));
}

void CommentDetailModel::defineAnswer() {
  // The handler reaches site_ through `this`, so the model must live as long as the definition.
  // receiptOf() tells a refusal from an unclear result.
  Changes::instance()
      .define(CommentEvent::REPLY_COMMENT_DETAIL_INFO,
              [this](const CommentAnswer& given, const Reply<QString>& reply) {
                site_
                    .get("transimit/sellerreply",
                         {{"commentid", given.commentid}, {"explain", given.replycontext}, {"type", given.replayType}})
                    .changing()
                    .read(CommentReaders::receiptOf, reply);
              })
      .to(&CommentAnswer::commentid, &CommentAnswer::commenttitle)
      .then([](const CommentAnswer& given, auto&) {
        // Tells the store of unfinished answers which text has arrived, under the same key that
        // the reply bar uses.
        CommentAnswer::toComment(given.commentid).arrived(given.replycontext);
      })
      .orSaying(CommentReaders::UNREADABLE);
}

}  // namespace velmora

/*
 * Routes the requests of the shop's desk to the models that answer them, and restores a shared
 * chat setting when the user session ends. A tapped message row goes through showDialog(), which
 * makes a new request to the message model and passes on the same answer, so the result reaches
 * whoever asked.
 */
#include "shenghuo/desk/DeskViewController.h"

#include "model/MessageFeed.h"
#include "shenghuo/Reports.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {
namespace {

// The usage reports for opening a row of the message hub, by the row's type.
const QHash<int, const char*> OPENING_REPORTS{
    {RecentMessageType::RECENT_MESSAGE_VELMORATUANDUI, ReportLogKey::SH_SHOW_VIEW_IM_VELMORATEAMMESSAGE},
    {RecentMessageType::RECENT_MESSAGE_SYSTEMMESSAGE, ReportLogKey::SH_SHOW_VIEW_IM_SYSTEMMESSAGE},
    {RecentMessageType::RECENT_MESSAGE_FANGKEZUJI, ReportLogKey::SH_SHOW_VIEW_IM_SLOT},
    {RecentMessageType::RECENT_MESSAGE_ZHINENGTUIJIAN, ReportLogKey::SH_SHOW_VIEW_IM_RECOMMENDATION},
    {RecentMessageType::RECENT_MESSAGE_CHATMESSAGE, ReportLogKey::SH_SHOW_VIEW_IM_DIALOGMESSAGE}};

}  // namespace

// Deskview sets this flag to false for a shop, and without the reset it would stay so for the next
// user.
DeskViewController::DeskViewController()
    : merchantGone_(UserSession::instance().onEnd([] { ChatConfig::SHOW_VISITORS_CARDS = true; })) {
  serve(SHEvent::SHOW_DIALOG_VIEW, &DeskViewController::showDialog);
}

void DeskViewController::req(const HandleTokenPtr& token) {
  if (token->eventType == QString(SHEvent::DESK_COMMENT_LIST_REQUEST)) return token->req(commentListModel);
  if (token->eventType == QString(ChatListEvent::DESK_CHAT_LIST_REQUEST)) return token->req(recentMessageListModel);
  ScreenController::req(token);
}

void DeskViewController::showDialog(const std::shared_ptr<RecentMessageListVo>& row, const Answer<Nothing>& answer) {
  // A type that is not in the table gives null and opens without a report.
  if (const char* const report = OPENING_REPORTS.value(row->type)) ReportLog::report(report);
  // A type with a feed is opened by the feed's own request, which does not carry the row.
  if (const MessageFeed* const feed = MessageFeed::of(row->type))
    return HandleToken::make(feed->open, {}, answer)->req(recentMessageListModel);
  HandleToken::make(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, row, answer)->req(recentMessageListModel);
}

}  // namespace velmora

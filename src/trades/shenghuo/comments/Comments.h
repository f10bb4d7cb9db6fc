#pragma once

#include <QtCore/QStringList>

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "screens/UnsavedText.h"

namespace velmora {

// A customer's comment as the lists show it.
struct CommentInfoVO : PullDropListDataItem {
  QString commentid, commentuser;
  double commentlevel = 0;  // out of five stars
  qint64 commenttime = 0;
  QString commentcontext;
  QString commenttitle;  // what the customer had ordered
};
using CommentPtr = std::shared_ptr<CommentInfoVO>;

// The shop's rating from all comments. A value is nullopt if the service does not tell it.
struct ShopRating {
  std::optional<double> evalavg;
  std::optional<qint64> commentcount;
};

// One entry in the conversation about a comment.
struct CommentDetailInfoVO {
  enum Type {
    COMMENTTYPE_COMMENT,  // the customer's comment, or a follow-up
    COMMENTTYOE_REPLY,    // the merchant's answer to it
  };

  Type commentType;
  QString commentContext;
  QString commentTime;             // ready to show
  QStringList commentImages = {};  // addresses
};
using CommentTalk = std::vector<CommentDetailInfoVO>;

struct CommentAnswer {
  enum Subject { FIRST_COMMENT = 1, FOLLOW_UP = 2 };

  QString commentid, commenttitle, replycontext;
  Subject replayType = FIRST_COMMENT;

  // The merchant's unfinished answer to a comment, which is stored until it has been sent.
  static UnsavedText toComment(const QString& id) { return UnsavedText("answer_" + id); }
  bool operator==(const CommentAnswer&) const = default;
};

namespace CommentEvent {
// The filter is a rating: "5", "4", or "3" for three stars and fewer. It is empty for all comments.
inline constexpr PageRequest<CommentInfoVO, QString> GET_COMMENT_NEW_INFO{"get_comment_new_info"};
inline constexpr PageRequest<CommentInfoVO, QString> GET_COMMENT_LIST_INFO{"get_comment_list_info"};
inline constexpr ReadRequest<Nothing, ShopRating> GET_COMMENT_SYNTHESIZE_INFO{"get_comment_synthesize_info"};
// Carries the comment's id.
inline constexpr ReadRequest<QString, CommentTalk> GET_COMMENT_DETAIL_INFO{"get_comment_detail_info"};
// Sends the merchant's answer. Returns the time at which it was stored, ready to show.
inline constexpr Change<CommentAnswer, QString> REPLY_COMMENT_DETAIL_INFO{"reply_comment_detail_info", "回复评价"};
// Counts a new comment among the unread system messages, and shows a notification.
inline constexpr Request<> ANNOUNCE_COMMENT{"announce_comment"};

// Sent after a push about a new comment has been handled.
inline constexpr Event<> LAST_COMMENT_REVICED{"last_comment_reviced"};
}  // namespace CommentEvent

namespace SHEvent {
// Returns the latest comment as a row for the desk: commenttitle is the row's caption, not what was ordered. Fails if
// there is none.
inline constexpr ReadRequest<Nothing, CommentPtr> DESK_COMMENT_LIST_REQUEST{"DESK_COMMENT_LIST_REQUEST"};
inline constexpr Event<> SHOW_COMMENTMANAGEMENT_VIEW{"show_commentmanagement_view"};
inline constexpr Event<CommentPtr> SHOW_COMMENTMANAGEMENTDETAIL_VIEW{"show_commentmanagementdetail_view"};
}  // namespace SHEvent

}  // namespace velmora

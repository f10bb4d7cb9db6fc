#pragma once

#include <QtCore/QStringList>

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "screens/UnsavedText.h"

namespace velmora {

// A customer's comment as the lists show it.
struct CommentInfoVO : PullDropListDataItem {
  QString commentid, commentuser;
  double commentlevel = 0;  // of five
  qint64 commenttime = 0;
  QString commentcontext;
  QString commenttitle;  // what he had ordered
};
using CommentPtr = std::shared_ptr<CommentInfoVO>;

// What all comments come to.
struct ShopRating {
  std::optional<double> evalavg;
  std::optional<qint64> commentcount;
};

// One block of the talk about a comment.
struct CommentDetailInfoVO {
  enum Type {
    COMMENTTYPE_COMMENT,  // the customer's comment, or his follow-up
    COMMENTTYOE_REPLY,    // the merchant's answer to it
  };

  Type commentType;
  QString commentContext;
  QString commentTime;             // ready to show
  QStringList commentImages = {};  // their addresses
};
using CommentTalk = std::vector<CommentDetailInfoVO>;

struct CommentAnswer {
  enum Subject { FIRST_COMMENT = 1, FOLLOW_UP = 2 };

  QString commentid, commenttitle, replycontext;
  Subject replayType = FIRST_COMMENT;

  // As far as it is written.
  static UnsavedText toComment(const QString& id) { return UnsavedText("answer_" + id); }
  bool operator==(const CommentAnswer&) const = default;
};

namespace CommentEvent {
// The filter is empty for all, else "5", "4", or "3" for the low ratings.
inline constexpr PageRequest<CommentInfoVO, QString> GET_COMMENT_NEW_INFO{"get_comment_new_info"};
inline constexpr PageRequest<CommentInfoVO, QString> GET_COMMENT_LIST_INFO{"get_comment_list_info"};
inline constexpr ReadRequest<Nothing, ShopRating> GET_COMMENT_SYNTHESIZE_INFO{"get_comment_synthesize_info"};
// Carries the comment's id.
inline constexpr ReadRequest<QString, CommentTalk> GET_COMMENT_DETAIL_INFO{"get_comment_detail_info"};
// Answers its time, ready to show.
inline constexpr Change<CommentAnswer, QString> REPLY_COMMENT_DETAIL_INFO{"reply_comment_detail_info", "回复评价"};
// Counts a new comment among the system messages, and tells of it in the status bar.
inline constexpr Request<> ANNOUNCE_COMMENT{"announce_comment"};

// The notice of a new comment has been dealt with.
inline constexpr Event<> LAST_COMMENT_REVICED{"last_comment_reviced"};
}  // namespace CommentEvent

namespace SHEvent {
// The latest comment. It fails when there is none.
inline constexpr ReadRequest<Nothing, CommentPtr> DESK_COMMENT_LIST_REQUEST{"DESK_COMMENT_LIST_REQUEST"};
inline constexpr Event<> SHOW_COMMENTMANAGEMENT_VIEW{"show_commentmanagement_view"};
inline constexpr Event<CommentPtr> SHOW_COMMENTMANAGEMENTDETAIL_VIEW{"show_commentmanagementdetail_view"};
}  // namespace SHEvent

}  // namespace velmora

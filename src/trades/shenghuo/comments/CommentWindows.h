#pragma once

#include "shenghuo/comments/Comments.h"
#include "ui/component/Group.h"

namespace velmora {

// A comment or follow-up by a customer, with its pictures three in a row.
class CommentWindow : public VGroup {
 public:
  CommentWindow(const QString& heading, const CommentDetailInfoVO& block);
};

// Shows an answer that the merchant has sent.
class ReplyCommentWindow : public CommentWindow {
 public:
  explicit ReplyCommentWindow(const CommentDetailInfoVO& block);
};

}  // namespace velmora

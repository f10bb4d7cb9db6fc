#pragma once

#include "shenghuo/comments/Comments.h"
#include "ui/component/Group.h"

namespace velmora {

// What a customer wrote, with his pictures three in a row.
class CommentWindow : public VGroup {
 public:
  CommentWindow(const QString& heading, const CommentDetailInfoVO& block);
};

// What the merchant answered.
class ReplyCommentWindow : public CommentWindow {
 public:
  explicit ReplyCommentWindow(const CommentDetailInfoVO& block);
};

}  // namespace velmora

#pragma once

#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "shenghuo/comments/CommentLevel.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

// A comment in the list: the customer's name, the stars, the time, two lines of text at most, and what was ordered.
class SHCommentListRanderer : public Pressable<RecordRow<CommentInfoVO>> {
 public:
  SHCommentListRanderer();
  static QString idOf(const CommentInfoVO& comment) { return comment.commentid; }

 protected:
  void measure() override;
  void drawBackground(double width, double height) override;

 private:
  void show(const CommentInfoVO& comment) override;

  std::shared_ptr<Label> nickname_, time_, text_, title_;
  std::shared_ptr<CommentLevel> stars_;
};

}  // namespace velmora

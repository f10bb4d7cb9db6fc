#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/comments/SHCommentListRanderer.h"

namespace velmora {

// The shop's rating, and below it the comments with the chosen rating.
class CommentManagementView : public Screen {
 public:
  CommentManagementView();

  // Adds a comment that has just been written at the top, if the tab shows all comments, or those with exactly this
  // rating. This is intended: a new comment with one or two stars appears in the tab "3分及以下" (3 and below) only
  // when the list is loaded again.
  void setLastComments(const CommentPtr& comment);

 private:
  void addSummary();

  std::shared_ptr<Label> level_, commentcount_;
  std::shared_ptr<CommentLevel> stars_;
  std::shared_ptr<PagedList<SHCommentListRanderer, QString>> postlist_;
};

}  // namespace velmora

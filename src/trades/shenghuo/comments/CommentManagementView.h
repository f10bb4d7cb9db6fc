#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "shenghuo/comments/SHCommentListRanderer.h"

namespace velmora {

// The shop's rating, and below it the comments of the chosen kind.
class CommentManagementView : public Screen {
 public:
  CommentManagementView();

  // One that has just been written goes to the top, if it has the chosen rating.
  void setLastComments(const CommentPtr& comment);

 private:
  void addSummary();

  std::shared_ptr<Label> level_, commentcount_;
  std::shared_ptr<CommentLevel> stars_;
  std::shared_ptr<PagedList<SHCommentListRanderer, QString>> postlist_;
};

}  // namespace velmora

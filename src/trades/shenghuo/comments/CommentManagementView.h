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
  void loadRating();

  std::shared_ptr<Label> level_, commentcount_;
  std::shared_ptr<CommentLevel> stars_;
  bool ratingHasFailed_ = false;  // it is asked for again with each page that comes
  std::shared_ptr<PagedList<SHCommentListRanderer, QString>> postlist_;
};

}  // namespace velmora

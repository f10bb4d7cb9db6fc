#pragma once

#include "screens/Screen.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

// One comment with all that was said about it. The merchant can answer while the customer has the last word.
class CommentManagementDetailView : public Screen {
 public:
  explicit CommentManagementDetailView(const CommentPtr& commentItem);

  bool keepUnsaved() override { return keepAnswer_(); }

 private:
  void onKeyboard(EventObject&);

  std::shared_ptr<VGroup> commentGroup_;
  std::function<bool()> keepAnswer_;
};

}  // namespace velmora

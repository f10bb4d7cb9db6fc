#pragma once

#include "screens/Screen.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

// One comment with its answers and follow-ups. The merchant can answer as long as the last entry is the customer's.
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

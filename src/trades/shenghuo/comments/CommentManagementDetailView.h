#pragma once

#include "screens/Keeping.h"
#include "screens/Screen.h"
#include "screens/Unsaved.h"
#include "shenghuo/comments/Comments.h"

namespace velmora {

// One comment with all that was said about it. The merchant can answer while the customer has the last word.
class CommentManagementDetailView : public Keeping<Screen> {
 public:
  explicit CommentManagementDetailView(const CommentPtr& commentItem);

  QString leaveQuestion() const override { return question_(); }

 private:
  QStringList unsaved() const override { return {answer_()}; }
  QString goesOn(const std::function<void()>& then) override { return goesOn_(then); }
  void onKeyboard(EventObject&);

  std::shared_ptr<VGroup> commentGroup_;
  std::function<QString()> question_, answer_;
  std::function<QString(const std::function<void()>& then)> goesOn_;
};

}  // namespace velmora

#pragma once

#include "forms/publication/PublishedPost.h"
#include "screens/Screen.h"
#include "services/membership/MemberPosts.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// Says that a post is out, and offers what helps it on: sharing, and for a member the push.
class PostResultView : public Screen {
 public:
  PostResultView(const std::shared_ptr<PublishedPost>& post, int cateID);

 private:
  void offerPush();
  void offerCancel();
  void share();
  MemberPost pushable() const;

  const PublishedPost post_;
  const int cateID_;
  const std::shared_ptr<ToggleSwitch> pushed_ = std::make_shared<ToggleSwitch>();  // only an answer moves it
};

}  // namespace velmora

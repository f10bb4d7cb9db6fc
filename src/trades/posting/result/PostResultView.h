#pragma once

#include "forms/publication/PublishedPost.h"
#include "screens/Screen.h"
#include "services/membership/MemberPosts.h"
#include "ui/component/ToggleSwitch.h"

namespace velmora {

// The screen after a post was published. It offers to share the post. Merchants with a paid membership can also push
// the post here, which means that the site's lists show it for some days.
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
  // Shows whether the post is pushed, and so appears in the site's lists. A tap does not move the switch: it moves when
  // the server has pushed the post, or has cancelled the push.
  const std::shared_ptr<ToggleSwitch> pushed_ = std::make_shared<ToggleSwitch>();
};

}  // namespace velmora

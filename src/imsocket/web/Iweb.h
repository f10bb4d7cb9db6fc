#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/web/WebItems.h"

namespace velmora {

// The "web" service: visits to the user's posts, and recommendations of posts to customers. Answers are result codes.
class Iweb : public Service {
 public:
  // Events for addListener(). Their contents are a WebRemindNotify and a WebRecommendPostNotify.
  static constexpr char REMIND_NOTIFY[] = "remind_notify";
  static constexpr char RECOMMEND_POST_NOTIFY[] = "recommend_post_notify";

  Operation<WebRemindReq> remind{this, "remind", "CWebRemindContent"};
  Operation<WebRecommendPostReq> recommendPost{this, "recommend_post", "CWebRecommendPostContent"};

 protected:
  using Service::Service;
};

class WebManage : public Iweb {
 public:
  static constexpr char CMD[] = "web";

  WebManage();
};

}  // namespace velmora

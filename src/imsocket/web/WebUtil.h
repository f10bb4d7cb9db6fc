#pragma once

#include "imsocket/web/WebItems.h"
#include "web/Web.pb.h"

namespace velmora {

// Turns the messages of the "web" service into the items that listeners see.
class WebUtil {
 public:
  static WebRemindNotify remind(const proto::web::CWebRemindContent& message);
  static WebRecommendPostNotify recommend_post_notify(const proto::web::CWebRecommendPostContent& message);
};

}  // namespace velmora

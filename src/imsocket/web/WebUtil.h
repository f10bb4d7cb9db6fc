#pragma once

#include "imsocket/client/Envelope.h"
#include "web/Web.pb.h"

namespace velmora {

// Functions that decode the messages of the "web" service from their envelopes.
class WebUtil {
 public:
  static constexpr auto remind = decodeNotify<proto::web::CWebRemindContent>;
  static constexpr auto recommend_post_notify = decodeNotify<proto::web::CWebRecommendPostContent>;
};

}  // namespace velmora

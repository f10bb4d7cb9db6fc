/*
 * Converts "web" notifications into items. The constant true replaces a presence check, so an
 * absent field is handled like one that holds its protobuf default.
 */
#include "imsocket/web/WebUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

WebRemindNotify WebUtil::remind(const proto::web::CWebRemindContent& message) {
  return {idOf(true, message.from_uid()), idOf(true, message.to_uid()), idOf(true, message.time()),
          int(message.remind_type()), textOf(true, message.remind_data())};
}

WebRecommendPostNotify WebUtil::recommend_post_notify(const proto::web::CWebRecommendPostContent& message) {
  return {idOf(true, message.from_uid()), idOf(true, message.to_uid()), textOf(true, message.recommend_data())};
}

}  // namespace velmora

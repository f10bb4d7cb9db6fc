/*
 * Ties the two events of the "web" service to their message names and item types.
 */
#include "imsocket/web/Iweb.h"
#include "imsocket/web/WebUtil.h"

namespace velmora {

WebManage::WebManage() : Iweb(CMD, {proto::web::CWebRemindContent::descriptor()}, Unreadable::FAILS) {
  // Only this notification is registered with a byte limit.
  notifies<WebRemindNotify>(REMIND_NOTIFY, "CWebRemindContent", REMIND_NOTIFY, limits::NOTICE_BYTES);
  notifies<WebRecommendPostNotify>(RECOMMEND_POST_NOTIFY, "CWebRecommendPostContent");
}

}  // namespace velmora

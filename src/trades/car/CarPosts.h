#pragma once

#include "events/CarPostEvent.h"
#include "imsocket/vip/CpcItems.h"
#include "model/PullDropListDataItem.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// How a post stands in the promotion that is paid per click. The first two are the server's states of a subscription.
enum class ClickPromotionStatus { IN_USE = 0, PAUSED = 1, NOT_USED = 2 };

inline ClickPromotionStatus statusOf(const CpcEntry& entry) {
  if (entry.subscribe_id == 0) return ClickPromotionStatus::NOT_USED;
  return entry.subscribe_state == 0 ? ClickPromotionStatus::IN_USE : ClickPromotionStatus::PAUSED;
}

// One of the dealer's own posts, as his lists and its detail show it. The texts are as the server writes them.
struct MyPostListDataVo : PullDropListDataItem {
  QString postID, title;
  QString creatTime;  // the day of its last update, "MM-DD"
  QString price, color, registerTime, runDistance;
  QString infoUrl;  // its page for phones
  qint64 visitCount = 0;
  bool pushStatus = false;  // whether it is in priority push
  ClickPromotionStatus jingzhunStatus = ClickPromotionStatus::NOT_USED;

  MemberPost post() const { return {postID, title}; }
};

using OwnCar = std::shared_ptr<MyPostListDataVo>;

// What the features of the module tell each other of the dealer's posts.
namespace CarPostEvent {
inline constexpr Event<OwnCar> SHOW_CAR_DETAIL_VIEW{"show_car_detail_view"};
// The click promotion of this post is to open, over its detail. Its jingzhunStatus has just been read.
inline constexpr Event<OwnCar> SHOW_JING_ZHUN_VIEW{"showJingZhunView"};
// The post's id and its state, as the server has just told or changed it. The lists and the detail follow, covered or
// not; the detail also asks again by itself whenever it is back in front.
inline constexpr Event<QString, ClickPromotionStatus> CLICK_PROMOTION_STATUS_CHANGED{
    "car_click_promotion_status_changed"};
}  // namespace CarPostEvent

}  // namespace velmora

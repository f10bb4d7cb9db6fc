#pragma once

#include "events/CarPostEvent.h"
#include "imsocket/vip/CpcItems.h"
#include "model/PullDropListDataItem.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// Whether a post is in the click promotion (paid per click). IN_USE and PAUSED are the server's subscribe_state.
enum class ClickPromotionStatus { IN_USE = 0, PAUSED = 1, NOT_USED = 2 };

inline ClickPromotionStatus statusOf(const CpcEntry& entry) {
  if (entry.subscribe_id == 0) return ClickPromotionStatus::NOT_USED;
  return entry.subscribe_state == 0 ? ClickPromotionStatus::IN_USE : ClickPromotionStatus::PAUSED;
}

// One of the dealer's own posts, as lists and detail screen show it. The server formats all texts except creatTime. Its
// lists do not contain jingzhunStatus, which is NOT_USED until it was read separately.
struct MyPostListDataVo : PullDropListDataItem {
  QString postID, title;
  QString creatTime;  // the day of its last update, "MM-DD"
  QString price, color, registerTime, runDistance;
  QString infoUrl;  // the address of its web page for phones
  qint64 visitCount = 0;
  bool pushStatus = false;  // whether it is pushed (优先推送): the site's lists show it for some days
  ClickPromotionStatus jingzhunStatus = ClickPromotionStatus::NOT_USED;

  MemberPost post() const { return {postID, title}; }
};

using OwnCar = std::shared_ptr<MyPostListDataVo>;

// Events about the dealer's posts, sent between the features of this module.
namespace CarPostEvent {
inline constexpr Event<OwnCar> SHOW_CAR_DETAIL_VIEW{"show_car_detail_view"};
// Opens the post's click promotion above its detail screen. Before sending this, read jingzhunStatus from the server.
inline constexpr Event<OwnCar> SHOW_JING_ZHUN_VIEW{"showJingZhunView"};
// Sent when the status of a post's promotion was read or changed. Carries the post's id and the status. Lists and the
// detail screen then show this status, even while another screen covers them.
inline constexpr Event<QString, ClickPromotionStatus> CLICK_PROMOTION_STATUS_CHANGED{
    "car_click_promotion_status_changed"};
}  // namespace CarPostEvent

}  // namespace velmora

#pragma once

#include "car/CarPosts.h"
#include "car/posts/CarListKinds.h"
#include "screens/Page.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

struct CarRefresh {
  MemberPost post;
  bool isFree = false;  // as he has read
  bool operator==(const CarRefresh& other) const { return post == other.post; }
};

// What can be done to a car, from its detail and from the lists. Each answers the server's own words. A deletion is
// MemberPostChange::DELETE. Their texts also name the marks that Changes stores.
namespace CarPostChange {
inline constexpr Change<MemberPush, QString> PUSH_INFO_EVENT{"push_car", "推送"};
inline constexpr Change<MemberPost, QString> UN_PUSH_INFO_EVENT{"cancel_push_of_car", "取消推送"};
inline constexpr Change<CarRefresh, QString> REFRESH_INFO_EVENT{"refresh_car", "刷新"};
}  // namespace CarPostChange

namespace CarListEvent {
inline constexpr Event<> SHOW_MY_LIST_VIEW_EVENT{"show_my_list_view_event"};
// The list that is shown is to be fetched anew.
inline constexpr Event<> BACK_TO_LIST_FROM_DETAILVIEW{"back_to_list_from_detailView"};
// What has become of the post with this id. Its title: IMEvent::UPDATE_CAR_POST_VIEW.
inline constexpr Event<QString, bool> PUSH_STATUS_CHANGED{"car_push_status_changed"};
inline constexpr Event<QString> POST_DELETED{"car_post_deleted"};

// A page holds those before it too.
inline constexpr PageRequest<MyPostListDataVo, const CarListKind*> GET_MY_POST_LIST_DATA_EVENT{
    "get_my_post_list_data_event"};
// How many posts he can still push.
inline constexpr ReadRequest<Nothing, int> GET_PUSHES_LEFT{"get_car_pushes_left"};
// Ends when the dealer has read how many were pushed, wherever he is by then. He may be asked first.
inline constexpr Request<QList<MemberPush>> BATCH_PUSH_EVENT{"batch_push_event", 3'600'000};
}  // namespace CarListEvent

namespace IMEvent {
// Post id, its new title.
inline constexpr Event<QString, QString> UPDATE_CAR_POST_VIEW{"update_car_post_view"};
}  // namespace IMEvent

}  // namespace velmora

#pragma once

#include "car/CarPosts.h"
#include "car/posts/CarListKinds.h"
#include "screens/Page.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

struct CarRefresh {
  MemberPost post;
  bool isFree = false;  // whether the dealer was told that the refresh is free
  bool operator==(const CarRefresh& other) const { return post == other.post; }
};

// Changes to a car post. Each answers with the server's message. To delete a post, use MemberPostChange::DELETE. Keep
// names such as "push_car": Changes stores them on the disk.
namespace CarPostChange {
inline constexpr Change<MemberPush, QString> PUSH_INFO_EVENT{"push_car", "推送"};
inline constexpr Change<MemberPost, QString> UN_PUSH_INFO_EVENT{"cancel_push_of_car", "取消推送"};
inline constexpr Change<CarRefresh, QString> REFRESH_INFO_EVENT{"refresh_car", "刷新"};
}  // namespace CarPostChange

namespace CarListEvent {
inline constexpr Event<> SHOW_MY_LIST_VIEW_EVENT{"show_my_list_view_event"};
// Reloads the list on the selected tab of the dealer's posts.
inline constexpr Event<> BACK_TO_LIST_FROM_DETAILVIEW{"back_to_list_from_detailView"};
// PUSH_STATUS_CHANGED carries a post's id and whether the post is pushed now. POST_DELETED carries only the id. After
// an edit, IMEvent::UPDATE_CAR_POST_VIEW is sent.
inline constexpr Event<QString, bool> PUSH_STATUS_CHANGED{"car_push_status_changed"};
inline constexpr Event<QString> POST_DELETED{"car_post_deleted"};

// Each page also contains the rows of all pages before it.
inline constexpr PageRequest<MyPostListDataVo, const CarListKind*> GET_MY_POST_LIST_DATA_EVENT{
    "get_my_post_list_data_event"};
inline constexpr ReadRequest<Nothing, int> GET_PUSHES_LEFT{"get_car_pushes_left"};
// Pushes several posts, and shows the dealer how many were pushed. The time-out is one hour because the dealer may have
// to answer a question first: whether to repeat a push that had no answer.
inline constexpr Request<QList<MemberPush>> BATCH_PUSH_EVENT{"batch_push_event", 3'600'000};
}  // namespace CarListEvent

namespace IMEvent {
// Carries the post's id and its new title.
inline constexpr Event<QString, QString> UPDATE_CAR_POST_VIEW{"update_car_post_view"};
}  // namespace IMEvent

}  // namespace velmora

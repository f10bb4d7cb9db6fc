#pragma once

#include "car/CarPosts.h"
#include "car/posts/CarListKinds.h"
#include "screens/Page.h"

namespace velmora {

struct CarBatchPush {
  QStringList postIDs;
  int pushDays = 1;

  bool operator==(const CarBatchPush&) const = default;
};

struct CarBatchTally {
  int successCount = 0, faildCount = 0;
  int unanswered = 0;  // of those that failed: they may have been pushed all the same
};

namespace CarListEvent {
inline constexpr Event<> SHOW_MY_LIST_VIEW_EVENT{"show_my_list_view_event"};
// The list that is shown is to be fetched anew.
inline constexpr Event<> BACK_TO_LIST_FROM_DETAILVIEW{"back_to_list_from_detailView"};
// What has become of the post with this id.
inline constexpr Event<QString, bool> PUSH_STATUS_CHANGED{"car_push_status_changed"};
inline constexpr Event<QString, QString> TITLE_CHANGED{"car_title_changed"};
inline constexpr Event<QString> POST_DELETED{"car_post_deleted"};
// Every push of a batch has been answered, or has timed out.
inline constexpr Event<CarBatchTally> BATCH_PUSH_ENDED{"car_batch_push_ended"};

// A page holds those before it too.
inline constexpr PageRequest<MyPostListDataVo, const CarListKind*> GET_MY_POST_LIST_DATA_EVENT{
    "get_my_post_list_data_event"};
inline constexpr Request<CarBatchPush> BATCH_PUSH_EVENT{"batch_push_event"};
}  // namespace CarListEvent

}  // namespace velmora

#pragma once

#include "model/PullDropListDataItem.h"
#include "runtime/Limits.h"
#include "screens/Page.h"

namespace velmora {

// One of the two lists of the urgent board: dealers who seek a car, and dealers who must sell one.
struct UrgentKind {
  int index;  // of its tab
  int code;   // the server's
  const char* name;
  const char *publish, *manage, *noPosts;  // on the board
  const char *noOwnPosts, *publishFirst;   // among the dealer's own
  const char *publishReport, *shareReport, *updateReport, *updatedReport;

  bool isSell() const { return index == 1; }
  static const UrgentKind& at(int index);
};

// A post on the board.
struct QuickBusinessListVO : PullDropListDataItem {
  enum State { SHOWN = 1, UNDER_REVIEW = 2, REJECTED = 3, EXPIRED = 4 };

  QString infoid;
  QString name, city, content;
  QString showTime;   // as the server writes it
  QString timeStamp;  // the lists go by it, as a text
  QStringList pic;    // paths on the picture site
  QString uid;        // empty for a poster with whom one cannot chat
  QString phone;
  int state = 0;
  QString stateTxt;

  QString showPic() const { return pic.value(0); }
};

// One of the dealer's own posts, for what he does to it.
struct OwnUrgentPost {
  static constexpr int NAME_CHARS = 12;

  QString id, name;
  const UrgentKind* kind = nullptr;

  static QString nameFor(const QString& content) {
    return content.size() > NAME_CHARS ? limits::cut(content, NAME_CHARS) + "…" : content;
  }
  bool operator==(const OwnUrgentPost& other) const { return id == other.id; }
};

// Which posts a list shows.
struct UrgentFilter {
  const UrgentKind* kind = &UrgentKind::at(0);
  QString area = {};  // a CityVO's id
};

namespace CarQuickBusinessListEvent {
inline constexpr PageRequest<QuickBusinessListVO, UrgentFilter> GET_LIST_DATA{"get_list_data", 50'000};
// How many posts the dealer may still publish. No read, or a list that is back in front would open the form by itself.
inline constexpr Request<Nothing, int> GET_PUBLISH_COUNT{"get_publish_count"};

// What has become of his own post with this id.
inline constexpr Event<QString> POST_DELETED{"quick_business_post_deleted"};
inline constexpr Event<QString> UPDATE_JIQIU_POST_SUCCESS{"update_jiqiu_post_success"};
}  // namespace CarQuickBusinessListEvent

namespace JJPublishEvents {
inline constexpr Event<int> SHOW_JJ_VIEW{"show_jj_view"};  // with the index of a kind
// A new post of his has had the time to reach the lists.
inline constexpr Event<> PUBLISH_SUCCESS{"publish_success"};
}  // namespace JJPublishEvents

namespace UrgentWords {
inline constexpr char UNSTEADY[] = "网络不稳定，请稍后再试";
inline constexpr char NO_COUNT[] = "网络请求异常，请重试";
inline constexpr char NO_POSTS_LEFT[] = "您发布的信息已到达10条，不可继续发布";
}  // namespace UrgentWords

namespace IMEvent {
// 1 wanted, 2 for sale.
inline constexpr Event<std::optional<int>> SHOW_CAR_MY_QUICK_BUSINESS_LIST{"show_car_my_quick_business_list"};
}  // namespace IMEvent

}  // namespace velmora

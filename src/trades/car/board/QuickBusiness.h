#pragma once

#include "model/PullDropListDataItem.h"
#include "runtime/Limits.h"
#include "screens/Page.h"

namespace velmora {

// One of the two lists of the urgent board: dealers who seek a car, and dealers who must sell one.
struct UrgentKind {
  int index;  // the index of its tab on the board, 0 or 1
  int code;   // the server's number for it
  const char* name;
  const char *publish, *manage, *noPosts;  // on the board: the captions of two buttons, and the text of an empty list
  const char *noOwnPosts, *publishFirst;   // for the dealer's own posts: the text and the button of an empty list
  const char *publishReport, *shareReport, *updateReport, *updatedReport;

  bool isSell() const { return index == 1; }
  static const UrgentKind& at(int index);
};

// A post for the urgent board. It may be under review or rejected: then only its author sees it, among their own posts.
struct QuickBusinessListVO : PullDropListDataItem {
  enum State { SHOWN = 1, UNDER_REVIEW = 2, REJECTED = 3, EXPIRED = 4 };

  QString infoid;
  QString name, city, content;
  // The time for a post of today, else the date. The server has formatted it.
  QString showTime;
  QString timeStamp;  // the lists are sorted by it, as a text; newest first
  QStringList pic;    // paths on the picture site
  QString uid;        // empty for a poster with whom one cannot chat
  QString phone;
  int state = 0;
  QString stateTxt;

  QString showPic() const { return pic.value(0); }
};

// Identifies the post in a request to delete or refresh one of the dealer's own posts.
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
  QString area = {};  // a CityVO's id, which may mean all cities of a province; empty for the whole country
};

namespace CarQuickBusinessListEvent {
inline constexpr PageRequest<QuickBusinessListVO, UrgentFilter> GET_LIST_DATA{"get_list_data", 50'000};
// Returns how many posts the dealer may still publish. Not a ReadRequest, because the app can repeat such a request
// when the dealer returns to the board: the answer would then open the form without a tap.
inline constexpr Request<Nothing, int> GET_PUBLISH_COUNT{"get_publish_count"};

// Carry the id of the dealer's own post that was deleted or refreshed. POST_DELETED is sent some seconds after the
// deletion, since the server's lists may still contain the post until then.
inline constexpr Event<QString> POST_DELETED{"quick_business_post_deleted"};
inline constexpr Event<QString> UPDATE_JIQIU_POST_SUCCESS{"update_jiqiu_post_success"};
}  // namespace CarQuickBusinessListEvent

namespace JJPublishEvents {
// Opens the form for a new post. Carries the UrgentKind::index of the board's list that the post is for. If a form is
// open already, it comes to the front unchanged, since it may contain a half-written post.
inline constexpr Event<int> SHOW_JJ_VIEW{"show_jj_view"};
// Sent when a new post of the dealer was accepted, and again when the server's lists should contain it.
inline constexpr Event<> PUBLISH_SUCCESS{"publish_success"};
}  // namespace JJPublishEvents

namespace UrgentWords {
inline constexpr char UNSTEADY[] = "网络不稳定，请稍后再试";
inline constexpr char NO_COUNT[] = "网络请求异常，请重试";
inline constexpr char NO_POSTS_LEFT[] = "您发布的信息已到达10条，不可继续发布";
}  // namespace UrgentWords

namespace IMEvent {
// Opens the dealer's own posts. 1 shows the wanted cars, 2 those for sale; nullopt means 1.
inline constexpr Event<std::optional<int>> SHOW_CAR_MY_QUICK_BUSINESS_LIST{"show_car_my_quick_business_list"};
}  // namespace IMEvent

}  // namespace velmora

#pragma once

#include <QtCore/QDate>

#include "businesspay/coupons/Coupons.h"
#include "businesspay/parts/Promoted.h"
#include "services/changes/Changes.h"

namespace velmora {

// The ways to pin a post to the top of its list, with the server's numbers.
enum TopType { IMMEDIATE_TOP = 0, FREE_TOP = 2, PLAN_TOP = 4 };

enum class CreateTopType { CREATE_TOP, CHANGE_IMMEDIATE_TOP, CHANGE_PLAN_TOP };

// The server's offers for pinning a post to the top of its list.
struct TopOffers {
  struct Immediate {
    int period = 0;  // hours
    Money price;
  };
  struct Plan {
    QString key, value;
  };
  struct Free {
    int hour = 0;
    QString num;
    qint64 posttime = 0;  // despite its name, the time until which it can be used; 0 if unknown
  };
  QList<Immediate> rtTop;
  QList<Plan> planTop;
  QList<Free> freeTop;
};

// Whether a post is pinned now, and how. Do not call isPinned() on the answer to GET_STATE_POST_TOP_DATA: it may lack
// `toptype` although the post is pinned.
struct TopState {
  int toptype = -1;
  QString cateDesc, dispDateMsg;
  qint64 startTime = 0, projectTime = 0, endTime = 0;
  // Questions to the merchant before the post is unpinned: `cancelMsg` if it is pinned by a plan, otherwise `msg`.
  QString msg, cancelMsg;

  bool isPinned() const { return toptype >= 0; }
};

struct TopPlan {
  QString key;
  QDate start, end;

  static qint64 millisecondsOf(QDate day) { return day.startOfDay().toMSecsSinceEpoch(); }
  bool operator==(const TopPlan&) const = default;
};

// The merchant's choices on the screen that pins a post. `totalMoney` is the price before the coupons are deducted.
struct CreateTopDataVO {
  TopType topType = IMMEDIATE_TOP;
  int setHour = 0;
  std::optional<TopPlan> plan = {};
  Money totalMoney = {};
  CouponChoice coupons = {};
  bool operator==(const CreateTopDataVO&) const = default;
};

struct PlanQuery {
  Promoted post;
  TopPlan plan;

  bool operator==(const PlanQuery&) const = default;
};

struct TopOrder {
  Promoted post;
  CreateTopDataVO data;
  bool isChange = false;  // true: changes how a pinned post is pinned; false: pins a post that is not pinned
  bool operator==(const TopOrder&) const = default;
};

namespace PostTopEvent {
inline constexpr int PATIENCE_MS = 50'000;  // longer than usual, since an order needs several requests in turn

inline constexpr ReadRequest<Promoted, TopOffers> GET_CREATE_POST_TOP_DATA{"get_create_post_top_data", PATIENCE_MS};
inline constexpr ReadRequest<Promoted, TopOffers> GET_CHANGE_IMMEDIATE_POST_TOP_DATA{
    "get_change_immediate_post_top_data", PATIENCE_MS};
inline constexpr ReadRequest<Promoted, TopOffers> GET_CHANGE_PLAN_POST_TOP_DATA{"get_change_plan_post_top_data",
                                                                                PATIENCE_MS};
inline constexpr ReadRequest<Promoted, TopState> GET_STATE_POST_TOP_DATA{"get_state_post_top_data", PATIENCE_MS};
inline constexpr ReadRequest<PlanQuery, Money> GET_POST_TOP_MONEY{"get_post_top_money", PATIENCE_MS};
inline constexpr Change<TopOrder> UPLOAD_POST_TOP_DATA{"upload_post_top_data", "置顶", PATIENCE_MS};
inline constexpr Change<Promoted> DELETE_POST_TOP{"delete_post_top", "取消置顶", PATIENCE_MS};

inline constexpr char PINNED[] = "设置置顶成功";
inline constexpr char UNSTEADY_NETWORK[] = "网络不稳定，请稍后再试";
}  // namespace PostTopEvent

}  // namespace velmora

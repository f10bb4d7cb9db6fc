#pragma once

#include <QtCore/QSet>

#include "model/HousePromotionData.h"
#include "model/UserSession.h"
#include "mvc/Event.h"

namespace velmora {

struct HousePostLstData;
struct VipBrokerData;

// The post that something is bought for, as it stood when its screen was opened. It travels with every request, so that
// no answer and no payment can land on another.
struct Promoted {
  HousePromotionData state;
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> channel;

  const QString& id() const { return state.postid; }
  bool operator==(const Promoted& other) const {
    return id() == other.id() && state.currentstateid == other.state.currentstateid;
  }
  // Has the detail that it came from read its states anew.
  void refreshDetail() const;
};

// The commits of one product. A commit outlives the screen that asked for it, so screens learn of it by broadcast; and
// a post has one at a time.
class Commits {
 public:
  enum Step {
    BEGUN,
    UNSENT,    // the money for it is not there
    FAILED,    // the merchant may try again
    REJECTED,  // the screen that waited for it goes
    FINISHED,  // what the post's screens show is no longer true
  };
  using Progress = Event<QString /*post id*/, Step>;
  static constexpr char STILL_RUNNING[] = "正在提交，请稍后";

  explicit Commits(const Progress& progress) : progress_(progress) {}

  // False while the post has one under way.
  [[nodiscard]] bool begin(const Promoted& post);
  // Whatever has reached the server may have changed the post, so its detail is read anew.
  void end(const Promoted& post, Step step);

 private:
  const Progress progress_;
  QSet<QString> underWay_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { underWay_.clear(); });
};

// What every purchase says of its buyer's device; empty where the device does not tell.
QString buyersImei();

}  // namespace velmora

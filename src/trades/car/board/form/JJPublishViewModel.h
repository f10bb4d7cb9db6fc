#pragma once

#include "car/board/QuickBusinessModel.h"
#include "forms/screen/PostEvents.h"
#include "services/changes/Changes.h"

namespace velmora {

namespace JJPublishEvents {
// One of the kind with this code that he has written, and that the site does not have.
inline constexpr ReadRequest<int, PublishData> GET_LEFT_POST{"get_left_post"};
inline constexpr Change<FinishedForm> PUBLISH_INFO{"publish_info", "发布", 30'000};
}  // namespace JJPublishEvents

class JJPublishViewModel : public QuickBusinessModel {
 public:
  static constexpr qint64 REVIEW_MS = 7000;  // from when a post is accepted until the server's lists hold it

  JJPublishViewModel();

  // Where and how the dealer is reached. That of his last post fills the next form.
  static PublishData lastContact();

 private:
  Outcome<PublishData> leftPost(int kind);
  void send(const FinishedForm& post, const Reply<Nothing>& reply);

  QHash<QString, PublishData> onTheirWay_;  // by their msgIds
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { onTheirWay_.clear(); });
};

}  // namespace velmora

#pragma once

#include "car/board/QuickBusinessModel.h"
#include "forms/screen/PostEvents.h"
#include "services/changes/Changes.h"

namespace velmora {

namespace JJPublishEvents {
// Returns the stored draft for one of the board's two lists. Carries the list's UrgentKind::code. Fails if there is no
// such draft, or if it is just being published.
inline constexpr ReadRequest<int, PublishData> GET_LEFT_POST{"get_left_post"};
inline constexpr Change<FinishedForm> PUBLISH_INFO{"publish_info", "发布", 30'000};
}  // namespace JJPublishEvents

class JJPublishViewModel : public QuickBusinessModel {
 public:
  static constexpr qint64 REVIEW_MS = 7000;  // the time until the server's lists contain a post that was accepted

  JJPublishViewModel();

  // Returns the city, name and phone of the dealer's last post on the board, with which the next form is filled in.
  static PublishData lastContact();

 private:
  Outcome<PublishData> leftPost(int kind);
  void send(const FinishedForm& post, const Reply<Nothing>& reply);

  QHash<QString, PublishData> onTheirWay_;  // drafts that were sent, until their request ends, by msgId
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { onTheirWay_.clear(); });
};

}  // namespace velmora

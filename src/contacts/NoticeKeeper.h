#pragma once

#include <deque>

#include "model/UserSession.h"
#include "runtime/Clock.h"

namespace velmora {

// Sees the notices of the IM server onto the disk, in the order in which they came. Of one that came live the server
// has no copy, so those for which there is no room wait here, for as long as the merchant is logged in.
class NoticeKeeper {
 public:
  // Stores its notice and tells of it. True when it is on the disk, now or since earlier: any notice may come twice.
  using Storing = std::function<bool()>;
  static constexpr qint64 STORE_AGAIN_MS = 10'000;

  // The key is the same for the copies of a notice, of which only the first waits.
  void keep(const QStringList& key, Storing store);

 private:
  struct Notice {
    QStringList key;
    Storing store;
  };

  void storeWaiting();

  std::deque<Notice> waiting_;
  Timer again_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { waiting_.clear(); });
};

}  // namespace velmora

#pragma once

#include <deque>

#include "model/UserSession.h"
#include "runtime/Clock.h"

namespace velmora {

// Stores notices from the IM server in the order in which they arrive. If storing fails, for example because the disk
// is full, it is tried again until the merchant logs out. Without that, notices could be lost: the server does not
// repeat those that it has sent while the merchant was online.
class NoticeKeeper {
 public:
  // Stores a notice and announces it. Must return false if storing has failed, but true if a copy of the notice was
  // stored before. If it throws an exception, the notice is lost.
  using Storing = std::function<bool()>;
  static constexpr qint64 STORE_AGAIN_MS = 10'000;

  // Calls `store` as soon as all earlier notices are stored, and again every STORE_AGAIN_MS until it returns true.
  // `key` must be the same for all copies of a notice: while one copy waits, further copies are ignored.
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

#pragma once

#include <QtCore/QSocketNotifier>
#include <functional>

namespace velmora {

// Calls `keep` when the system ends the app, for example because the computer is shut down. `keep` has time to store
// data, but not to ask the user. The app may go on running afterwards, since a shutdown can be cancelled.
class ShutdownHandler {
 public:
  explicit ShutdownHandler(std::function<void()> keep);
  ~ShutdownHandler();

 private:
  std::function<void()> keep_;
  std::unique_ptr<QSocketNotifier> notifier_;
  QMetaObject::Connection session_;
};

}  // namespace velmora

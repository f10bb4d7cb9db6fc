#pragma once

#include <QtCore/QSocketNotifier>
#include <functional>

namespace velmora {

// The computer shuts down, its user logs out, or the app is told to end: there is time to keep things, none to ask.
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

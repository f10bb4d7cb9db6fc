#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// Opens what other applications are there for. Both answer false when nothing opens; the user is told.
class DeviceLinks {
 public:
  // A page in the browser. The link may come from anyone: what is no webLink() stays shut.
  static bool open(const QUrl& link);
  // Only for links that the platform has put together itself: "tel:", "sms:", a file that it has looked at.
  static bool handOver(const QUrl& link);

  // Who opens them: the desktop, or a test.
  static std::function<bool(const QUrl&)> opener;
};

}  // namespace velmora

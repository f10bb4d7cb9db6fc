#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// Opens what other applications are there for: web pages, "tel:" and "sms:" links, local files.
class DeviceLinks {
 public:
  // False when the device has nothing for it; the user is told.
  static bool open(const QUrl& link);

  // Who opens them: the desktop, or a test.
  static std::function<bool(const QUrl&)> opener;
};

}  // namespace velmora

#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// Opens links in other applications. Both functions show a hint and return false if they notice that a link cannot be
// opened.
class DeviceLinks {
 public:
  // Opens a web page in the browser. The link may come from a stranger: it is not opened if webLink() rejects it.
  static bool open(const QUrl& link);
  // Opens a link of any kind. Pass only links that the app itself has built, such as "tel:" or "sms:", and files that
  // it has checked.
  static bool handOver(const QUrl& link);

  // Opens a link through the desktop. Returns false if that is known to have failed. Tests replace it.
  static std::function<bool(const QUrl&)> opener;
};

}  // namespace velmora

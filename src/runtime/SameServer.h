#pragma once

#include <QtCore/QUrl>

namespace velmora {

// Whether two URLs lead to the same server. http://a.com, https://a.com and https://a.com:443 do; https://a.com:8080 is
// another server.
inline bool isSameServer(const QUrl& one, const QUrl& other) {
  const auto unusualPort = [](const QUrl& link) {
    const int usual = link.scheme() == "https" ? 443 : 80;
    return link.port(usual) == usual ? -1 : link.port();
  };
  return one.host() == other.host() && unusualPort(one) == unusualPort(other);
}

}  // namespace velmora

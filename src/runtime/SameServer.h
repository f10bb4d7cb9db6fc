#pragma once

#include <QtCore/QUrl>

namespace velmora {

// Whether two addresses of the web lead to the same server, be it by http and by https. An address may spell out the
// usual port of its scheme.
inline bool isSameServer(const QUrl& one, const QUrl& other) {
  const auto unusualPort = [](const QUrl& link) {
    const int usual = link.scheme() == "https" ? 443 : 80;
    return link.port(usual) == usual ? -1 : link.port();
  };
  return one.host() == other.host() && unusualPort(one) == unusualPort(other);
}

}  // namespace velmora

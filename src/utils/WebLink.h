#pragma once

#include <QtCore/QUrl>

namespace velmora {

// The door for addresses from outside: a page of the web, by http or https. Empty for everything else, which would have
// the device open a file or start a program, and where a user's name stands before the host: that is how a stranger's
// page passes for a known one.
inline QUrl webLink(const QString& address) {
  const QUrl link(address.trimmed());
  const bool isWeb = link.scheme() == "http" || link.scheme() == "https";
  return isWeb && link.isValid() && !link.host().isEmpty() && link.userInfo().isEmpty() ? link : QUrl();
}

// Services that shorten links often leave "http://" out.
inline bool isShortLink(const QString& link) {
  return !webLink(link).isEmpty() || webLink("http://" + link).host().contains('.');
}

}  // namespace velmora

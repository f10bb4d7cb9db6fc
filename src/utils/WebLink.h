#pragma once

#include <QtCore/QUrl>

namespace velmora {

// Checks a web address that comes from outside the app. Returns an empty QUrl unless it is safe to open. An address is
// refused if it does not begin with http or https, or if it has a user name before the host, which could deceive the
// user ("http://known-site@other-site").
inline QUrl webLink(const QString& address) {
  const QUrl link(address.trimmed());
  const bool isWeb = link.scheme() == "http" || link.scheme() == "https";
  return isWeb && link.isValid() && !link.host().isEmpty() && link.userInfo().isEmpty() ? link : QUrl();
}

// Whether a link-shortening service has answered with a link. Such services often leave out "http://".
inline bool isShortLink(const QString& link) {
  return !webLink(link).isEmpty() || webLink("http://" + link).host().contains('.');
}

}  // namespace velmora

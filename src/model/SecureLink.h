#pragma once

#include <QtCore/QUrl>
#include <QtNetwork/QHostAddress>

namespace velmora {

// For a service whose answer decides what the app trusts next. Whoever listens on the line must not forge it, so only
// this very machine may serve it in the clear, whatever the setting says.
inline QUrl secureLink(const QString& setting) {
  QUrl link(setting);
  const bool isLocal = link.host() == "localhost" || QHostAddress(link.host()).isLoopback();
  if (!isLocal) link.setScheme("https");
  return link;
}

}  // namespace velmora

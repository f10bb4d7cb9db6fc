#pragma once

#include <QtCore/QUrl>
#include <QtNetwork/QHostAddress>

namespace velmora {

// Changes the address to HTTPS, unless the server runs on this device. Use it for servers whose answers the app trusts:
// without HTTPS, an attacker in the network could forge them.
inline QUrl secureLink(const QString& setting) {
  QUrl link(setting);
  const bool isLocal = link.host() == "localhost" || QHostAddress(link.host()).isLoopback();
  if (!isLocal) link.setScheme("https");
  return link;
}

}  // namespace velmora

#include "platform/GetAddress.h"

#include <QtNetwork/QNetworkInterface>

#include "model/Config.h"
#include "platform/PlatformManager.h"

namespace velmora {

QString GetAddress::getHardWareAddress() {
  const auto interfaces = QNetworkInterface::allInterfaces();
  for (const auto& one : interfaces) {
    // Skip the loopback interface: its address is all zeros on every device.
    const QString address = one.hardwareAddress();
    if (!address.isEmpty() && !one.flags().testFlag(QNetworkInterface::IsLoopBack)) return address;
  }
  if (!interfaces.isEmpty()) return "";
  return PlatformManager::instance().systemManager().getIosDeviceId(Config::IOS_UDID());
}

QString GetAddress::getIP() {
  QString found = "";
  for (const auto& one : QNetworkInterface::allInterfaces())
    if (const auto addresses = one.addressEntries(); !addresses.isEmpty()) found = addresses.first().ip().toString();
  return found;
}

}  // namespace velmora

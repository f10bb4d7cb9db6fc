#pragma once

#include <QtCore/QString>

namespace velmora {

// The network addresses by which servers tell this device from others.
class GetAddress {
 public:
  // Returns the hardware address of the first network interface that has one; empty if none has. If the system lists no
  // interfaces at all, as on some phones, returns the iOS device id, which is empty on other systems.
  static QString getHardWareAddress();
  // Returns the first IP address of the last interface that has one; empty if none has.
  static QString getIP();
};

}  // namespace velmora

#pragma once

#include <QtCore/QString>

namespace velmora {

// The addresses by which requests tell this device from others.
class GetAddress {
 public:
  // The hardware address of the first interface that has one. On a phone that lists none, its device id.
  static QString getHardWareAddress();
  // The first address of the last interface that has one.
  static QString getIP();
};

}  // namespace velmora

#pragma once

#include <QtCore/QJsonDocument>

namespace velmora {

// What a desktop does not have, told by files that a developer writes: JSON in the folder "device" of the application's
// data, or else in the folder that the setting "device" names. A service reads its file anew each time; without the
// file the device lacks the thing.
//
//   location.json   {"latitude": 39.9, "longitude": 116.4, "radius": 50, "address": "..."}, as the map counts
//   contacts.json   [{"name": "...", "number": "..."}]
//   calls.json      [{"number": "...", "name": "...", "start": "2015-03-03 09:05:07", "duration": 60, "type": 1}]
//                   type: 1 answered, 2 called, 3 missed
//   incoming.json   {"number": "..."}: each time it is written, that number has called
//   push.json       {"imei": "..."}
class DeviceFiles {
 public:
  static QString path(const QString& name);
  // Null when there is no such file, or when it is not JSON: then the log tells why.
  static QJsonDocument read(const QString& name);
};

}  // namespace velmora

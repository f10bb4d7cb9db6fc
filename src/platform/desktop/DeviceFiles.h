#pragma once

#include <QtCore/QJsonDocument>

namespace velmora {

// JSON files with which a developer can simulate what a desktop does not have, such as a position or a call log.
// Without its file, a feature is missing. The files are in the folder "device" of the app's data folder, or else in the
// folder that the setting "device" names:
//
//   location.json   {"latitude": 39.9, "longitude": 116.4, "radius": 50, "address": "..."}, in map coordinates
//   contacts.json   [{"name": "...", "number": "..."}]
//   calls.json      [{"number": "...", "name": "...", "start": "2015-03-03 09:05:07", "duration": 60, "type": 1}]
//                   type: 1 answered, 2 outgoing, 3 missed
//   incoming.json   {"number": "..."}: each time the file is written counts as a call from that number
//                   (this file works in the app's data folder only)
//   push.json       {"imei": "..."}: read only once, so restart the app after a change
class DeviceFiles {
 public:
  static QString path(const QString& name);
  // Returns a null document if there is no such file, or if it is not JSON. Only the second case is logged.
  static QJsonDocument read(const QString& name);
};

}  // namespace velmora

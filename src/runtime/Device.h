#pragma once

#include <QtCore/QString>

namespace velmora {

// What the platform says of itself. The entry point sets the screen's density: on a desktop it is a setting, so that a
// window can show the app as any phone does.
struct Device {
  double screenDPI = 320;
  QString osDescription = QSysInfo::prettyProductName();

  static Device& instance() {
    static Device device;
    return device;
  }
};

}  // namespace velmora

#pragma once

#include <QtCore/QString>

namespace velmora {

// What the platform says of itself. The entry point sets the screen's density: on a desktop it is a setting, so that a
// window can show the app as any phone does.
struct Device {
  static constexpr double DESIGN_DPI = 320;

  double screenDPI = DESIGN_DPI;
  QString osDescription = QSysInfo::prettyProductName();

  // Pixels of the screen to a design unit.
  double scale() const { return screenDPI / DESIGN_DPI; }

  static Device& instance() {
    static Device device;
    return device;
  }
};

}  // namespace velmora

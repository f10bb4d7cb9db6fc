#pragma once

#include <QtCore/QString>

namespace velmora {

// The device that the app runs on. `screenDPI` comes from a setting, so that a desktop window can imitate the screen of
// any phone.
struct Device {
  static constexpr double DESIGN_DPI = 320;

  double screenDPI = DESIGN_DPI;
  QString osDescription = QSysInfo::prettyProductName();

  // Returns the pixels of the screen per design unit (Units.h).
  double scale() const { return screenDPI / DESIGN_DPI; }

  static Device& instance() {
    static Device device;
    return device;
  }
};

}  // namespace velmora

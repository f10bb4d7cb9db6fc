#pragma once

#include <QtCore/QString>

namespace velmora {

// The application's own version: sent at login and with usage reports, shown by the about screens, compared by the
// update check. Raise it with each release.
struct AppConfig {
  static constexpr char appVersionNumber[] = "3.0.0";
  static QString versionNumber() { return appVersionNumber; }
};

}  // namespace velmora

#pragma once

#include <QtCore/QString>

namespace velmora {

// The version of this app. Raise it with each release: the update check compares it with the newest version.
struct AppConfig {
  static constexpr char appVersionNumber[] = "3.0.0";
  static QString versionNumber() { return appVersionNumber; }
};

}  // namespace velmora

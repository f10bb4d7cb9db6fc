#pragma once

#include <QtCore/QString>

namespace velmora {

// What differs between builds, and the invite campaign, whose texts the settings screen loads.
struct AppBuildConfig {
  static constexpr bool debug = false;
  static constexpr char platformType[] = "android";
  static constexpr char fromVersion[] = "200";

  // Empty until the campaign's configuration was loaded and is enabled.
  inline static QString activeTitle;  // name of the reward
  inline static QString active_gift;  // its amount
  inline static QString active_day;   // working days until it is credited
};

}  // namespace velmora

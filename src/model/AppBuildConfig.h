#pragma once

#include <QtCore/QString>

namespace velmora {

// Values that differ between builds, and the reward for inviting other people. The settings screen loads the reward.
struct AppBuildConfig {
  static constexpr bool debug = false;
  static constexpr char platformType[] = "android";
  static constexpr char fromVersion[] = "200";

  // Empty until the configuration of a running campaign has been loaded.
  inline static QString activeTitle;  // name of the reward for an invitation
  inline static QString active_gift;  // amount of the reward for an invitation
  inline static QString active_day;   // working days until the reward is credited
};

}  // namespace velmora

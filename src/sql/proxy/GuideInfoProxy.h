#pragma once

#include "sql/SqlDatabase.h"

namespace velmora {

// The version of the guide pages that was last shown.
class GuideInfoProxy {
 public:
  static GuideInfoProxy& getInstance();

  bool updateGuideInfo(const QString& version);
  // "" when none was shown yet.
  QString getGuidInfoVersion();
};

}  // namespace velmora

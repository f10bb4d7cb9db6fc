#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The version of the guide pages that was last shown.
class GuideInfoProxy : public TableProxy<GuideInfoProxy> {
 public:
  bool updateGuideInfo(const QString& version);
  // Returns "" if no guide was shown yet.
  QString getGuidInfoVersion();
};

}  // namespace velmora

#pragma once

#include "screens/Screen.h"

namespace velmora {

// A job's page, as job seekers see it.
class ZPJobInfoView : public Screen {
 public:
  explicit ZPJobInfoView(const QString& joburl);
};

}  // namespace velmora

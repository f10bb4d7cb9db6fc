#pragma once

#include "screens/Screen.h"

namespace velmora {

// The résumés that have come for one job.
class ZPResumeListViewByJobId : public Screen {
 public:
  ZPResumeListViewByJobId(const QString& jobId, const QString& jobTitle);
};

}  // namespace velmora

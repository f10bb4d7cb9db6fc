#pragma once

#include "services/changes/Changes.h"
#include "services/recruiter/HireCalls.h"
#include "zp/optimize/Optimization.h"

namespace velmora {

// Sends the requests of the optimisation to the recruitment server. `type` is a ZPOptimizedItemsType.
class ZPOptimizeManager {
 public:
  ZPOptimizeManager();

  void getJobsWaitOptimizeInfo(int type, const Reply<QList<ZPJobVO>>& reply);
  void batchDoOptimizeJobsHandler(const OptimizeOrder& order, const Reply<QList<ZPJobVO>>& reply);
  void yesterdayData(const Reply<YesterdaysJobs>& reply);

 private:
  ChangeWatchPtr order_;
  HireCalls hire_;
};

}  // namespace velmora

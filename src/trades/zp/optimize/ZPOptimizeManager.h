#pragma once

#include "services/recruiter/HireCalls.h"
#include "zp/optimize/Optimization.h"

namespace velmora {

// What the optimisation asks of the recruitment server. A type is a ZPOptimizedItemsType.
class ZPOptimizeManager {
 public:
  void getJobsWaitOptimizeInfo(int type, const Reply<QList<ZPJobVO>>& reply);
  // Answers with those of the jobs that the server did optimise, in its order.
  void batchDoOptimizeJobsHandler(int type, const QList<ZPJobVO>& jobs, const Reply<QList<ZPJobVO>>& reply);
  void yesterdayData(const Reply<YesterdaysJobs>& reply);

 private:
  HireCalls hire_;
};

}  // namespace velmora

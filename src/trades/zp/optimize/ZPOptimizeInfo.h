#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"
#include "zp/optimize/Optimization.h"

namespace velmora {

enum class ZPStatusType {
  STATUS0,      // from a logout until the next check for jobs to optimise has ended
  STATUS1,      // the check has found jobs to optimise
  STATUS2,      // the run, which optimises the jobs, has succeeded
  STATUS3,      // the check has found no jobs
  STATUS4,      // the check has found no jobs, but one of its requests has failed
  STATUS5,      // a part of the run has failed
  STATUS6,      // the recruiter has asked for a check, which is under way
  STATUS9 = 9,  // a run is under way
};

enum class ZPInOptimizeProgressType { WAIT, IN, OVER };

// The part of a run that does one kind of optimisation.
struct ZPInOptimizeProgressVO {
  const OptimizeKind* kind;
  QList<ZPJobVO> jobs;
  ZPInOptimizeProgressType type = ZPInOptimizeProgressType::WAIT;
};

// The state of the optimisation of the recruiter's jobs. ZPOptimizeModel changes it, and the screens show it.
class ZPOptimizeInfo : public AbstractModel {
 public:
  static constexpr char BEAN[] = "zpOptimizeInfo";

  // Starts with the status of a failed check. So the button on the recruiter's desk (the tab ZPManagerView) offers a
  // check at once, even if the app's own first check has not ended yet.
  ZPStatusType optimizeStatus = ZPStatusType::STATUS4;
  bool isVip = false;  // whether the recruiter was a VIP at the last check
  // The jobs found by the last check, without those that a run may have optimised since.
  ZPOptimizeDataVO WaitOptimizeData;
  QList<ZPInOptimizeProgressVO> zpInOptimizeDataArrC;  // steps of the last run: one for each kind that had ticked jobs
  ZPOptimizeDataVO EndOptimizeData;                    // jobs that the server has optimised in the last run
  bool flagRaised = false;
  Callbacks<> changed;

  bool isAtWork() const { return optimizeStatus == ZPStatusType::STATUS6 || optimizeStatus == ZPStatusType::STATUS9; }
  bool workWaits() const { return optimizeStatus == ZPStatusType::STATUS1; }
  bool runFailed() const { return optimizeStatus == ZPStatusType::STATUS5; }
  bool flagVisible() const { return flagRaised && workWaits(); }
  QString optimizeTitleStr() const;
  // Returns HTML.
  QString optimizeContentStr() const;

 private:
  QString counts() const;
};

}  // namespace velmora

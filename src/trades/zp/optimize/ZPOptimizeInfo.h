#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"
#include "zp/optimize/Optimization.h"

namespace velmora {

enum class ZPStatusType { UNCHECKED, CHECKING, WORK_WAITS, NOTHING_WAITS, CHECK_FAILED, RUNNING, RUN_DONE, RUN_FAILED };

enum class ZPInOptimizeProgressType { WAIT, IN, OVER };

// One kind of a run.
struct ZPInOptimizeProgressVO {
  const OptimizeKind* kind;
  QList<ZPJobVO> jobs;
  ZPInOptimizeProgressType type = ZPInOptimizeProgressType::WAIT;
};

// Where the optimisation stands. ZPOptimizeModel writes it, and the screens follow it.
class ZPOptimizeInfo : public AbstractModel {
 public:
  static constexpr char BEAN[] = "zpOptimizeInfo";

  // Until the first check of the process has ended, the desk asks for another one.
  ZPStatusType optimizeStatus = ZPStatusType::CHECK_FAILED;
  bool isVip = false;                      // at the last check
  ZPOptimizeDataVO WaitOptimizeData;       // what that check found
  QList<ZPInOptimizeProgressVO> progress;  // of the last run
  ZPOptimizeDataVO EndOptimizeData;        // what the server did in it
  bool flagRaised = false;
  Callbacks<> changed;

  bool isAtWork() const { return optimizeStatus == ZPStatusType::CHECKING || optimizeStatus == ZPStatusType::RUNNING; }
  bool flagVisible() const { return flagRaised && optimizeStatus == ZPStatusType::WORK_WAITS; }
  QString optimizeTitleStr() const;
  // Marked up.
  QString optimizeContentStr() const;

 private:
  QString counts() const;
};

}  // namespace velmora

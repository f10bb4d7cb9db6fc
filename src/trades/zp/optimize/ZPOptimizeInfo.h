#pragma once

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"
#include "zp/optimize/Optimization.h"

namespace velmora {

enum class ZPStatusType {
  STATUS0,      // no check has ended yet
  STATUS1,      // jobs wait
  STATUS2,      // the run is done
  STATUS3,      // the check found nothing
  STATUS4,      // the check failed, and found nothing
  STATUS5,      // a kind of the run failed
  STATUS6,      // a check is under way
  STATUS9 = 9,  // a run is
};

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
  ZPStatusType optimizeStatus = ZPStatusType::STATUS4;
  bool isVip = false;                                  // at the last check
  ZPOptimizeDataVO WaitOptimizeData;                   // what it found, less what was done since
  QList<ZPInOptimizeProgressVO> zpInOptimizeDataArrC;  // of the last run
  ZPOptimizeDataVO EndOptimizeData;                    // what the server did in it
  bool flagRaised = false;
  Callbacks<> changed;

  bool isAtWork() const { return optimizeStatus == ZPStatusType::STATUS6 || optimizeStatus == ZPStatusType::STATUS9; }
  bool workWaits() const { return optimizeStatus == ZPStatusType::STATUS1; }
  bool runFailed() const { return optimizeStatus == ZPStatusType::STATUS5; }
  bool flagVisible() const { return flagRaised && workWaits(); }
  QString optimizeTitleStr() const;
  // Marked up.
  QString optimizeContentStr() const;

 private:
  QString counts() const;
};

}  // namespace velmora

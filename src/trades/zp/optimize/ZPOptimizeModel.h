#pragma once

#include <span>

#include "model/AbstractHandleModel.h"
#include "model/ZPUserInfo.h"
#include "zp/optimize/ZPOptimizeInfo.h"
#include "zp/optimize/ZPOptimizeManager.h"

namespace velmora {

// Checks and runs, one at a time. Both go through their kinds in turn, and a kind that fails does not keep the next
// from being asked. They go on whatever screen is in front, and end with the recruiter.
class ZPOptimizeModel : public AbstractHandleModel {
 public:
  ZPOptimizeModel();

  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPOptimizeInfo> zpOptimizeInfo;

  // The check after the login. It does not show, and raises the flags if it finds work before the desk has been seen.
  void fristGetWaitOptimizeHandler();
  void showZpManagerTabHandler();
  void hideFlag();

  // The check that the recruiter asks for. One that is under way is taken for it.
  void getWaitOptimizeHandler();
  // Runs those that are checked and still wait, and opens the run's screen. Without any it is a failure with words.
  Outcome<Nothing> showInOptimizeHandler(const ZPOptimizeDataVO& jobs, ZPStepType mode);

 private:
  struct Findings {
    bool isVip;
    ZPOptimizeDataVO jobs = {};
    bool getOptimizeIsFailure = false;
  };

  static std::span<const OptimizeKind> kindsOf(bool isVip);
  static int typeOf(const OptimizeKind& kind, bool isVip);

  void startCheck();
  void check(size_t step);
  void getWaitOptimizeBackHandler();
  void run(qsizetype step, bool optimizedFailure);
  void setStatus(ZPStatusType status);
  void cleanLocalData();

  ZPOptimizeManager zpOptimizeManager;
  std::optional<Findings> check_;  // that is under way
  bool firstGetOptimize = true;
  Timer pause_;
  const Subscription recruiterGone_ = UserSession::instance().onEnd([this] { cleanLocalData(); });
};

}  // namespace velmora

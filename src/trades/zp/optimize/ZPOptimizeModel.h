#pragma once

#include <span>

#include "model/AbstractHandleModel.h"
#include "model/ZPUserInfo.h"
#include "zp/optimize/ZPOptimizeInfo.h"
#include "zp/optimize/ZPOptimizeManager.h"

namespace velmora {

// Checks which of the recruiter's jobs can be optimised, and optimises them in a run. Both handle one kind of
// optimisation after the other, and go on with the next if one fails. They also go on when the recruiter opens another
// screen, but end at the logout.
class ZPOptimizeModel : public AbstractHandleModel {
 public:
  ZPOptimizeModel();

  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPOptimizeInfo> zpOptimizeInfo;

  // Looks for jobs to optimise after the login, without showing that. If there are any, the tab of the desk
  // (ZPManagerView) and the optimise button get a dot, unless the recruiter has opened the desk before.
  void fristGetWaitOptimizeHandler();
  void showZpManagerTabHandler();
  void hideFlag();

  // Call it when the recruiter asks which jobs can be optimised. Starts a check and shows it. If the check that the app
  // starts after the login is still running, shows that one instead. Does nothing while a check or a run is already
  // shown, or in STATUS0: after a logout, until the check of the next login has ended.
  void getWaitOptimizeHandler();
  // Optimises the ticked ones of `jobs`, except those that may have been optimised since the last check, and opens a
  // screen that shows the progress. If no job is left, fails with a text for the recruiter. Does nothing, but returns a
  // success, while jobs are being optimised or the recruiter waits for a check.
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
  std::optional<Findings> check_;  // results of the check that is under way; empty if there is none
  bool firstGetOptimize = true;
  Timer pause_;
  const Subscription recruiterGone_ = UserSession::instance().onEnd([this] { cleanLocalData(); });
};

}  // namespace velmora

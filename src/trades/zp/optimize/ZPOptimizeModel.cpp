/*
 * Carries out the check that finds jobs and the run that optimises them. Both are chains in which
 * the answer to one step starts the next, and both end in setStatus(), which makes the screens
 * redraw. While a check that the recruiter asked for or a run is under way, the status keeps
 * another from starting. A check fills WaitOptimizeData; a run takes jobs out of it and collects
 * what the server has done in EndOptimizeData.
 */
#include "zp/optimize/ZPOptimizeModel.h"

#include "events/MainScreenEvents.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

// Pauses before a check and a run. The server answers so quickly that the recruiter would not see anything happen.
constexpr qint64 CHECK_PAUSE_MS = 1000, RUN_PAUSE_MS = 2000;
constexpr char DESK_TAB[] = "zpManagerView";

}  // namespace

ZPOptimizeModel::ZPOptimizeModel() {
  serve(ZPCustomizationEvent::GET_YESTERDAY_DATA, [this](auto answer) { zpOptimizeManager.yesterdayData(answer); });
  serve(ZPCustomizationEvent::CLICK_OPTIMIZATION,
        [this](const ZPOptimizeDataVO& jobs) { return showInOptimizeHandler(jobs, ZPStepType::STEP2); });
}

// Returns the start of OPTIMIZE_KINDS: all three kinds for a VIP, otherwise just the first.
// Refreshing therefore has to stay first in that table.
std::span<const OptimizeKind> ZPOptimizeModel::kindsOf(bool isVip) {
  return {OPTIMIZE_KINDS, isVip ? std::size(OPTIMIZE_KINDS) : 1};
}

// The table has the VIP's number for refreshing, 1. For other recruiters it becomes 0.
int ZPOptimizeModel::typeOf(const OptimizeKind& kind, bool isVip) {
  return !isVip && kind.type == ZPOptimizedItemsType::Refresh ? ZPOptimizedItemsType::NormalRefresh : kind.type;
}

void ZPOptimizeModel::setStatus(ZPStatusType status) {
  zpOptimizeInfo->optimizeStatus = status;
  zpOptimizeInfo->changed.call();
}

void ZPOptimizeModel::cleanLocalData() {
  // A run still in its pause would otherwise find no steps in the emptied list and report success
  // at once.
  pause_.stop();
  check_.reset();
  firstGetOptimize = true;
  zpOptimizeInfo->flagRaised = false;
  zpOptimizeInfo->WaitOptimizeData = zpOptimizeInfo->EndOptimizeData = {};
  zpOptimizeInfo->zpInOptimizeDataArrC.clear();
  // Comes last, because it makes the screens redraw from the fields reset above.
  setStatus(ZPStatusType::STATUS0);
}

// --- Dots on the desk's tab and the optimise button

void ZPOptimizeModel::showZpManagerTabHandler() {
  // Once the recruiter has seen the tab, a check that ends later raises no dot, until
  // cleanLocalData() resets this.
  firstGetOptimize = false;
  broadcast(IMEvent::SET_MAININTERFACE_TAB_FLAG, QString(DESK_TAB), false);
}

void ZPOptimizeModel::hideFlag() {
  zpOptimizeInfo->flagRaised = false;
  zpOptimizeInfo->changed.call();
}

// --- Checking which jobs can be optimised

void ZPOptimizeModel::fristGetWaitOptimizeHandler() {
  // This check leaves the status alone, so the button stays usable until the result is there.
  if (!check_ && !zpOptimizeInfo->isAtWork()) startCheck();
}

void ZPOptimizeModel::getWaitOptimizeHandler() {
  // STATUS0 is refused too: after a logout, the app's own first check has to end before the
  // recruiter can ask for one.
  if (zpOptimizeInfo->isAtWork() || zpOptimizeInfo->optimizeStatus == ZPStatusType::STATUS0) return;
  ZPReport::withKindField(ReportLogData::ZP_CHECKOPTIMIZE);
  // If the app's own check is already under way, its result answers this request as well, and just
  // the status changes.
  if (!check_) pause_.start(CHECK_PAUSE_MS, [this] { startCheck(); });
  setStatus(ZPStatusType::STATUS6);
}

void ZPOptimizeModel::startCheck() {
  // Fixes the VIP state for the whole check, so that the kinds and their numbers fit together even
  // if it changes between two answers.
  check_ = Findings{zpUserInfo->isVip()};
  check(0);
}

// Asks for one kind at a time. A VIP's check goes through steps 0 to 2 and ends at step 3, another
// recruiter's ends at step 1.
void ZPOptimizeModel::check(size_t step) {
  const auto kinds = kindsOf(check_->isVip);
  if (step == kinds.size()) return getWaitOptimizeBackHandler();
  const OptimizeKind& kind = kinds[step];
  zpOptimizeManager.getJobsWaitOptimizeInfo(typeOf(kind, check_->isVip), [this, step, &kind](const auto& jobs) {
    if (jobs) check_->jobs.*kind.jobs = *jobs;
    // A failed request leaves its kind empty and is remembered, but the other kinds are still
    // asked for.
    check_->getOptimizeIsFailure |= !jobs;
    check(step + 1);
  });
}

void ZPOptimizeModel::getWaitOptimizeBackHandler() {
  // Empties check_ at once, because a set check_ counts as a check under way and would block the
  // next one.
  const Findings found = *std::exchange(check_, std::nullopt);
  zpOptimizeInfo->isVip = found.isVip;
  zpOptimizeInfo->WaitOptimizeData = found.jobs;
  if (found.jobs.isEmpty())
    return setStatus(found.getOptimizeIsFailure ? ZPStatusType::STATUS4 : ZPStatusType::STATUS3);
  // A check that finds nothing has returned above, so the dot is left for the first one that does
  // find jobs.
  if (std::exchange(firstGetOptimize, false)) {
    zpOptimizeInfo->flagRaised = true;
    broadcast(IMEvent::SET_MAININTERFACE_TAB_FLAG, QString(DESK_TAB), true);
  }
  setStatus(ZPStatusType::STATUS1);
}

// --- Optimising the jobs

Outcome<Nothing> ZPOptimizeModel::showInOptimizeHandler(const ZPOptimizeDataVO& jobs, ZPStepType mode) {
  // A tap during a check or a run is dropped without a message.
  if (zpOptimizeInfo->isAtWork()) return Nothing();
  ZPReport::withKindField(ReportLogData::ZP_WINOPTIMIZE_BTN_CLICK);
  QList<ZPInOptimizeProgressVO> taken;
  for (const OptimizeKind& kind : kindsOf(zpUserInfo->isVip())) {
    const QList<ZPJobVO>& waiting = zpOptimizeInfo->WaitOptimizeData.*kind.jobs;
    QList<ZPJobVO> checked = jobs.*kind.jobs;
    // The screen's copy may be older than the last check, so a job must also still be waiting.
    // contains() compares `checked` too; it is true on both sides, as jobs without a tick are
    // dropped first.
    checked.removeIf([&](const ZPJobVO& job) { return !job.checked || !waiting.contains(job); });
    if (!checked.isEmpty()) taken.append({&kind, checked});
  }
  // Returns before any state changes, and ensures that a run has at least one step.
  if (taken.isEmpty()) return Failure{ResultCode::FAIL_CLIENT, "亲，至少需要选择一条职位哦！"};

  taken.first().type = ZPInOptimizeProgressType::IN;
  zpOptimizeInfo->zpInOptimizeDataArrC = taken;
  zpOptimizeInfo->EndOptimizeData = {};
  pause_.start(RUN_PAUSE_MS, [this] { run(0, false); });
  setStatus(ZPStatusType::STATUS9);
  // Sent last, because the progress screen reads the steps and the status as soon as it is
  // created.
  broadcast(ZPEvent::SHOW_INOPTIMIZE_VIEW_EVENT, mode);
  return Nothing();
}

// Does one step and calls itself with the next when the answer arrives. A failure does not stop
// the run, it is just passed on: if the first of two steps fails, the calls are run(0, false),
// run(1, true) and run(2, true), which sets STATUS5.
void ZPOptimizeModel::run(qsizetype step, bool optimizedFailure) {
  if (step == zpOptimizeInfo->zpInOptimizeDataArrC.size()) {
    setStatus(optimizedFailure ? ZPStatusType::STATUS5 : ZPStatusType::STATUS2);
    return broadcast(ZPEvent::SHOW_ENDOPTIMIZE_VIEW_EVENT);
  }
  ZPInOptimizeProgressVO& row = zpOptimizeInfo->zpInOptimizeDataArrC[step];
  row.type = ZPInOptimizeProgressType::IN;
  zpOptimizeInfo->changed.call();
  const auto next = [this, step, optimizedFailure](const Outcome<QList<ZPJobVO>>& done) {
    ZPInOptimizeProgressVO& ended = zpOptimizeInfo->zpInOptimizeDataArrC[step];
    ended.type = ZPInOptimizeProgressType::OVER;
    if (done) zpOptimizeInfo->EndOptimizeData.*ended.kind->jobs = *done;
    // Do not offer these jobs again until the next check: to optimise them twice could cost money twice. Without an
    // answer, all of them may have been optimised.
    const bool isUnknown = !done && done.failure().code == ResultCode::TIMEOUT;
    // The server may name fewer jobs than were sent: if it names 2 of 3, the third stays on offer.
    // After a failure other than a timeout, all of them stay.
    const QList<ZPJobVO> gone = done ? *done : isUnknown ? ended.jobs : QList<ZPJobVO>();
    (zpOptimizeInfo->WaitOptimizeData.*ended.kind->jobs).removeIf([&](auto& job) { return gone.contains(job); });
    // Also tells the screens about the changes above, since the next call reports a change whether
    // or not a step is left.
    run(step + 1, optimizedFailure || !done);
  };
  zpOptimizeManager.batchDoOptimizeJobsHandler({typeOf(*row.kind, zpUserInfo->isVip()), row.jobs}, next);
}

}  // namespace velmora

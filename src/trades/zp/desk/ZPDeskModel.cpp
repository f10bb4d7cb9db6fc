/*
 * Turns clicks on the desk into usage reports, calls to the optimize model and broadcasts that
 * open other screens. It also decides whether a new recruiter sees the guide, using a mark kept in
 * the key-value store.
 */
#include "zp/desk/ZPDeskModel.h"

#include "mvc/Framework.h"
#include "sql/proxy/KeyValueProxy.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

constexpr char GUIDE_SHOWN_KEY[] = "settingViewGuide";

}  // namespace

// The handlers use members that are injected after construction, so nothing here may touch them
// before an event arrives.
ZPDeskModel::ZPDeskModel() {
  serve(ZPDeskEvent::CHECK_OPTIMIZE_CLICK_EVENT, [this] {
    ZPReport::withKindField(ReportLogData::ZP_CHECKOPTIMIZE_BTN_CLICK);
    zpOptimizeModel->hideFlag();
    zpOptimizeModel->getWaitOptimizeHandler();
  });
  serve(ZPDeskEvent::WIN_OPTIMIZE_CLICK_EVENT, [this] {
    zpOptimizeModel->hideFlag();
    // Works on the data already held in zpOptimizeInfo and passes the call's result on as the
    // answer; the other handlers return nothing.
    return zpOptimizeModel->showInOptimizeHandler(zpOptimizeModel->zpOptimizeInfo->WaitOptimizeData, ZPStepType::STEP1);
  });
  serve(ZPDeskEvent::MANUAL_OPTIMIZE_CLICK_EVENT, [this] {
    ZPReport::withKindField(ReportLogData::ZP_MANUALOPTIMIZE_BTN_CLICK);
    zpOptimizeModel->hideFlag();
    broadcast(ZPEvent::SHOW_MANUALOPTIMIZE_VIEW_EVENT);
  });
  serve(ZPDeskEvent::JOB_MANAGER_CLICK_EVENT_WORKBENCH, [this] {
    ZPReport::withKindField(ReportLogData::ZP_JOBMANAGER_BTN_CLICK);
    broadcast(ZPEvent::SHOW_JOB_LIST_VIEW);
  });
  serve(ZPDeskEvent::JOBSEEKER_MANAGER_CLICK_EVENT, [this] {
    ZPReport::withKind(ReportLogData::ZP_RESUMEMANAGER_BTN_CLICK);
    broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
  });
  serve(ZPDeskEvent::SHOW_RESUME_SEARCH_VIEW_EVENT, [this] {
    ZPReport::withKind(ZPReportLogData::ZPCLICK_SEARCHVIEW);
    broadcast(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT);
  });
}

void ZPDeskModel::showGuide() {
  // A recruiter who already has a job or a company needs no guide.
  if (zpUserInfo->createdJob || zpUserInfo->createqy) return;
  // Any stored text counts as shown, so markGuideShown() must write a value that isn't empty.
  if (!KeyValueProxy::getInstance().selectValueByKey(GUIDE_SHOWN_KEY).empty()) return;
  ZPReport::withKind(ReportLogData::SHOW_ZPDESKVIEW_GUIDE);
  broadcast(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT);
}

void ZPDeskModel::markGuideShown() {
  KeyValueProxy::getInstance().insertData(GUIDE_SHOWN_KEY, "1");
}

}  // namespace velmora

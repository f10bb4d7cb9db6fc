#include "zp/desk/ZPDeskModel.h"

#include "mvc/Framework.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/batch/Batch.h"

namespace velmora {
namespace {

constexpr char GUIDE_SHOWN_KEY[] = "settingViewGuide";

}  // namespace

ZPDeskModel::ZPDeskModel() {
  serve(ZPDeskEvent::CHECK_OPTIMIZE_CLICK_EVENT, [this] {
    ZPReport::withKindField(ReportLogData::ZP_CHECKOPTIMIZE_BTN_CLICK);
    zpOptimizeModel->hideFlag();
    zpOptimizeModel->getWaitOptimizeHandler();
  });
  serve(ZPDeskEvent::WIN_OPTIMIZE_CLICK_EVENT, [this] {
    zpOptimizeModel->hideFlag();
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
  // Only the guide leads to the ready-made jobs: what he was rewriting there when the app ended is opened again.
  const QString copy = "half_written_", jobs = "ready_jobs_";
  for (auto& [key, value] : CustomKeyValueProxy::getInstance().selectAll(copy)) {
    // That of a text in their editor bears the mark of both. An empty one was on its way as he had found it.
    if (!key.remove(copy).startsWith(jobs) || value == "[]") continue;
    return broadcast(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, key.mid(jobs.size()).section(' ', 0, 0).toInt());
  }
  if (zpUserInfo->createdJob || zpUserInfo->createqy) return;
  if (!KeyValueProxy::getInstance().selectValueByKey(GUIDE_SHOWN_KEY).empty()) return;
  ZPReport::withKind(ReportLogData::SHOW_ZPDESKVIEW_GUIDE);
  broadcast(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT);
}

void ZPDeskModel::markGuideShown() {
  KeyValueProxy::getInstance().insertData(GUIDE_SHOWN_KEY, "1");
}

}  // namespace velmora

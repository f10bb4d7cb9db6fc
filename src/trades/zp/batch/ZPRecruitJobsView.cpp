/*
 * Loads the proposed jobs for a kind of shop, lets the recruiter tick and edit them, and publishes
 * the ticked ones in one request. The constructor only asks for the jobs; the top bar, list and
 * button are built when the reply arrives, so jobsAllSel_ is null until then. Ticks, salaries and
 * descriptions are written straight into the shared records of jobsArrC, and itemUpdated follows
 * for the changed record. The select-all box holds no choice of its own: it is worked out again
 * from the records after ticks change.
 */
#include "zp/batch/ZPRecruitJobsView.h"

#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "zp/Reports.h"
#include "zp/batch/ZPRecruitJobsListItemRenderer.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/parts/CommonPickers.h"
#include "zp/parts/SubmitBar.h"
#include "zp/talent/AutoInvitation.h"

namespace velmora {
namespace {

constexpr double TOP_BAR_HEIGHT = 96, ALL_JOBS_WIDTH = 220;

}  // namespace

ZPRecruitJobsView::ZPRecruitJobsView(int shopType) : Screen("选择要招的职位") {
  setListeningBACKKey(false);
  body->setBackgroundColor(ZPRecruitJobsListItemRenderer::GROUND);
  ask(ZPBatchEvent::GET_RECRUITJOBS_EVENT, shopType, Cover::BUSY, [this](const ProposedJobs& jobs) {
    showJobs(jobs);
  }).orSay("网络问题，请稍后重试");
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_VIEW);
}

void ZPRecruitJobsView::leave() {
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
}

void ZPRecruitJobsView::buildTopBar() {
  const auto topGroup = body->add<Group>();
  topGroup->fillWidth(TOP_BAR_HEIGHT);
  jobsAllSel_ = topGroup->add<TickArea>(TickArea::BOX, [this] { toggleAll(); });
  jobsAllSel_->setWidth(ALL_JOBS_WIDTH);
  jobsAllSel_->setPercentHeight(100);
  jobsAllSel_->caption->setText("全选");
  const auto note = topGroup->add<Label>(styles::GrayLabel_26, "薪资和简介都可以点击修改");
  note->setMiddleRight(SubmitBar::MARGIN);
}

void ZPRecruitJobsView::buildList() {
  using Row = ZPRecruitJobsListItemRenderer;
  const auto batchList = body->add<List>();
  batchList->fillBetween(TOP_BAR_HEIGHT, SubmitBar::HEIGHT);
  batchList->setItems(jobsArrC);
  batchList->setRenderer<Row>(Row::OnTap(bound([this](Row::Part part, const JobPtr& proposed) {
    if (part == Row::CHECK) toggle(proposed);
    if (part == Row::WAGE) changeSalary(proposed);
    if (part == Row::INPUT) changeDescription(proposed);
  })));
}

// The order matters: showAllSelected needs the box that buildTopBar creates, and the listener for
// published jobs comes last because dropPublished updates that box too.
void ZPRecruitJobsView::showJobs(const ProposedJobs& jobs) {
  jobsArrC->setItems(jobs);
  buildTopBar();
  buildList();
  body->add<SubmitBar>("发布职位", [this] { publish(); });
  showAllSelected();
  hear(ZPBatchEvent::PUBLISH_READY_JOBS, [this](const ReadyJobs& published, auto&) { dropPublished(published.jobs); });
}

// One unticked job is enough to clear the box: with 4 of 5 ticked it shows unticked. With no jobs
// it shows ticked, since all_of holds for an empty list.
void ZPRecruitJobsView::showAllSelected() {
  jobsAllSel_->setTicked(std::ranges::all_of(jobsArrC->toVector(), &ZPBatchPublishVo::isSelect));
}

void ZPRecruitJobsView::toggle(const JobPtr& proposed) {
  proposed->isSelect = !proposed->isSelect;
  jobsArrC->itemUpdated(proposed.get());
  showAllSelected();
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_CLICK_CHECKBOX);
}

void ZPRecruitJobsView::toggleAll() {
  // The box keeps its old state during the loop, because showAllSelected runs only afterwards.
  // With 3 of 5 ticked the box is unticked, so all 5 become ticked.
  for (const JobPtr& proposed : jobsArrC->toVector()) {
    proposed->isSelect = !jobsAllSel_->ticked();
    jobsArrC->itemUpdated(proposed.get());
  }
  showAllSelected();
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_SELECT_ALL);
}

void ZPRecruitJobsView::changeSalary(const JobPtr& proposed) {
  // Id and text of the salary change together, so that the card and the job to publish agree.
  const auto take = bound([=, this](const ZPJobListItemVO& level) {
    proposed->job.salId = level.id;
    proposed->job.sal = level.content;
    jobsArrC->itemUpdated(proposed.get());
  });
  ask(ZPBatchEvent::BATCH_JOB_PUBLISH_GET_SAL, {}, Cover::BUSY, [take](const JobOptions& levels) {
    ZPCommonPickers::showSalaries(levels, take);
  }).orSay("网络不稳定，请稍后再试");
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_CHANGE_SALARY);
}

void ZPRecruitJobsView::changeDescription(const JobPtr& proposed) {
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_CHANGE_INFO);
  ZPReport::withKind(ZPReportLogData::CHANGE_COMPANYINFO_SHOW);
  // Changes only the local record; the text is sent with the job when publish() runs.
  const auto written = [=, this](const QString& text) {
    proposed->job.jobinfo = text;
    jobsArrC->itemUpdated(proposed.get());
    ZPReport::withKind(ZPReportLogData::CHANGE_COMPANYINFO_CLICK);
  };
  ZPCommonPickers::showInputView("职位简介", proposed->job.jobinfo, bound(written), descriptionOf(proposed->job));
}

// Unticks the jobs that were just published, so that the next tap on the button does not publish them again.
void ZPRecruitJobsView::dropPublished(const QList<QuickJobVo>& published) {
  for (const JobPtr& proposed : jobsArrC->toVector()) {
    // Jobs are matched by jobId. If 1, 2 and 3 are listed and 1 and 3 were published, 2 keeps its
    // tick.
    if (std::ranges::count(published, proposed->job.jobId, &QuickJobVo::jobId) == 0) continue;
    proposed->isSelect = false;
    jobsArrC->itemUpdated(proposed.get());
  }
  showAllSelected();
}

void ZPRecruitJobsView::publish() {
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_BUTTON_CLICK);
  // Collects copies of the ticked jobs, so the request holds salary and description as they are at
  // this tap.
  ReadyJobs ticked{.isForShop = true};
  for (const JobPtr& proposed : jobsArrC->toVector())
    if (proposed->isSelect) ticked.jobs.append(proposed->job);
  // Without a ticked job no request goes out, although the tap itself has already been reported.
  if (ticked.jobs.isEmpty()) return showWarning("至少选择一个职位才能发布哦！");
  ask(ZPBatchEvent::PUBLISH_READY_JOBS, ticked, Cover::BUSY, [this](const QStringList& ids) {
    inviteAfterPublishing(*this, ids, PublishOrigin::BATCH);
  }).withoutSuccessHint();
}

}  // namespace velmora

#include "zp/batch/ZPRecruitJobsView.h"

#include "screens/Placeholder.h"
#include "ui/alerts/AlertView.h"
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

ZPRecruitJobsView::ZPRecruitJobsView(int shopType) : Keeping("选择要招的职位") {
  setListeningBACKKey(false);
  body->setBackgroundColor(ZPRecruitJobsListItemRenderer::GROUND);
  buildTopBar();
  buildList();
  body->add<SubmitBar>("发布职位", [this] { publish(); });
  ask(ZPBatchEvent::GET_RECRUITJOBS_EVENT, shopType, Cover::LOADING, [=, this](const ProposedJobs& jobs) {
    showJobs(jobs, takeKept("ready_jobs_" + QString::number(shopType)));
  }).orSay("网络问题，请稍后重试");
  hear(ZPBatchEvent::PUBLISH_READY_JOBS, [this](const ReadyJobs& published, auto&) { dropPublished(published.jobs); });
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_VIEW);
}

void ZPRecruitJobsView::leave() {
  askToLeave([this] {
    edited_.clear();
    forgetPicked();  // or the guide opens this screen again at each login
    ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
  });
}

QStringList ZPRecruitJobsView::unsaved() const {
  QStringList words;
  for (const JobPtr& proposed : edited_) {
    const QuickJobVo& job = proposed->job;
    words += {job.jobId, job.salId, job.sal, job.jobinfo};
  }
  return words;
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
  batchList->setPercentWidth(100);
  batchList->setTop(TOP_BAR_HEIGHT);
  batchList->setBottom(SubmitBar::HEIGHT);
  batchList->setItems(jobsArrC);
  batchList->setRenderer<Row>(Row::OnTap(bound([this](Row::Part part, const JobPtr& proposed) {
    if (part == Row::CHECK) toggle(proposed);
    if (part == Row::WAGE) changeSalary(proposed);
    if (part == Row::INPUT) changeDescription(proposed);
  })));
}

void ZPRecruitJobsView::showJobs(const ProposedJobs& jobs, const QStringList& kept) {
  jobsArrC->setItems(jobs);
  showAllSelected();
  for (qsizetype at = 0; at + 3 < kept.size(); at += 4)
    for (const JobPtr& proposed : jobs) {
      QuickJobVo& job = proposed->job;
      if (job.jobId != kept[at]) continue;
      job.salId = kept[at + 1];
      job.sal = kept[at + 2];
      job.jobinfo = kept[at + 3];
      takeEdited(proposed);
    }
  if (jobs.empty()) body->add<Placeholder>([] {})->showReason("这类店铺暂时没有现成的职位");
}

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
  for (const JobPtr& proposed : jobsArrC->toVector()) {
    proposed->isSelect = !jobsAllSel_->ticked();
    jobsArrC->itemUpdated(proposed.get());
  }
  showAllSelected();
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_SELECT_ALL);
}

void ZPRecruitJobsView::changeSalary(const JobPtr& proposed) {
  const auto take = bound([=, this](const ZPJobListItemVO& level) {
    proposed->job.salId = level.id;
    if (std::exchange(proposed->job.sal, level.content) != level.content) takeEdited(proposed);
  });
  ask(ZPBatchEvent::BATCH_JOB_PUBLISH_GET_SAL, {}, Cover::BUSY, [take](const JobOptions& levels) {
    ZPCommonPickers::showSalaries(levels, take);
  }).orSay("网络不稳定，请稍后再试");
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_CHANGE_SALARY);
}

void ZPRecruitJobsView::changeDescription(const JobPtr& proposed) {
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_CHANGE_INFO);
  ZPReport::withKind(ZPReportLogData::CHANGE_COMPANYINFO_SHOW);
  ZPCommonPickers::showInputView("职位简介", proposed->job.jobinfo, bound([=, this](const QString& text) {
                                   if (std::exchange(proposed->job.jobinfo, text) != text) takeEdited(proposed);
                                   ZPReport::withKind(ZPReportLogData::CHANGE_COMPANYINFO_CLICK);
                                 }));
}

// He has worked on it, so it goes out with the others unless he says otherwise.
void ZPRecruitJobsView::takeEdited(const JobPtr& proposed) {
  edited_.insert(proposed);
  proposed->isSelect = true;
  jobsArrC->itemUpdated(proposed.get());
  showAllSelected();
}

// They are there, so the next ones go out without them.
void ZPRecruitJobsView::dropPublished(const QList<QuickJobVo>& published) {
  for (const JobPtr& proposed : jobsArrC->toVector()) {
    if (std::ranges::count(published, proposed->job.jobId, &QuickJobVo::jobId) == 0) continue;
    if (published.contains(proposed->job)) edited_.erase(proposed);
    proposed->isSelect = false;
    jobsArrC->itemUpdated(proposed.get());
  }
  if (edited_.empty()) forgetKept();
  showAllSelected();
}

ReadyJobs ZPRecruitJobsView::ticked() const {
  ReadyJobs ticked{.isForShop = true};
  for (const JobPtr& proposed : jobsArrC->toVector())
    if (proposed->isSelect) ticked.jobs.append(proposed->job);
  return ticked;
}

void ZPRecruitJobsView::publish() {
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_BUTTON_CLICK);
  const ReadyJobs jobs = ticked();
  if (jobs.jobs.isEmpty()) return showWarning("至少选择一个职位才能发布哦！");
  const auto send = [=, this] {
    ask(ZPBatchEvent::PUBLISH_READY_JOBS, jobs, Cover::BUSY, [this](const QStringList& ids) {
      edited_.clear();  // those without a tick he has given up
      forgetPicked();
      inviteAfterPublishing(*this, ids, PublishOrigin::BATCH);
    }).quietly();
  };
  // The screen closes then, and what he has written goes with it.
  if (std::ranges::all_of(edited_, &ZPBatchPublishVo::isSelect)) return send();
  AlertView::ask("改过的职位没有勾选，不会发布。确定发布其他职位吗？", bound(send));
}

}  // namespace velmora

/*
 * Shows one ready-made job and keeps the recruiter's changes in `data`, the screen's own copy of
 * it. The salary and description pickers change only that copy, and showJob() then writes it to
 * the labels. publish() sends the copy as a batch of one job, and the screen closes once it hears
 * that this batch was published.
 */
#include "zp/quick/ZPQuickJobPublishView.h"

#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/LabelStyles.h"
#include "zp/Reports.h"
#include "zp/batch/Batch.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/parts/CommonPickers.h"
#include "zp/talent/AutoInvitation.h"

namespace velmora {
namespace {

constexpr Style QUICK_JOB_TITLE{.color = 0x40352D, .size = 38, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr Style QUICK_JOB_INFO{
    .color = 0x807873, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .maxLines = 10};
constexpr int LONGEST_QUICK_JOB_INFO = 2000;  // line feeds are not counted

}  // namespace

ZPQuickJobPublishView::ZPQuickJobPublishView(const QuickJobVo& job) : ColumnScreen("快速发布"), data(job) {
  addInset<Label>(QUICK_JOB_TITLE, job.jobTitle);
  const auto section = addSection();
  salLabel = section->add<ZPRecruitClientOPtionItem>("薪资水平", [this] { pickSalary(); });
  addDescription(*section);
  addButton(styles::YellowButton_34, "立即发布", [this] { publish(); });
  // Has to follow the creation of salLabel and infoArea, because it writes to both.
  showJob();
  hear(ZPBatchEvent::PUBLISH_READY_JOBS, [this](const ReadyJobs& published, auto&) {
    // The published batch is compared with the present `data`, so news about other jobs leaves
    // this screen open.
    if (!busy() && published == ReadyJobs{{data}} && !isUserBusy(this)) close();
  });
}

void ZPQuickJobPublishView::addDescription(VGroup& section) {
  const auto block = addColumn(section);
  block->setPaddingBottom(PressableStripe::MARGIN);
  block->setBackgroundColor(0xFFFFFF);
  block->add<ZPRecruitClientOPtionItem>("职位简介", [this] { writeDescription(); });
  const auto text = block->add<Group>();
  text->setPercentWidth(100);
  text->setBackgroundColor(0xFFFFFF);
  text->addEventListener(TouchEvent::CLICK, [this](EventObject&) { writeDescription(); });
  infoArea = text->add<Label>(QUICK_JOB_INFO);
  infoArea->setSides(PressableStripe::MARGIN);
}

void ZPQuickJobPublishView::showJob() {
  salLabel->setOptionText(data.sal);
  infoArea->setText(data.jobinfo);
}

void ZPQuickJobPublishView::pickSalary() {
  ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_CHANGE_SALARY);
  const auto chosen = bound([this](const ZPJobListItemVO& level) {
    // The id and the text change together, so that the label names the level whose id is sent.
    data.salId = level.id;
    data.sal = level.content;
    showJob();
  });
  ask(ZPBatchEvent::BATCH_JOB_PUBLISH_GET_SAL, {}, Cover::BUSY, [chosen](const JobOptions& levels) {
    ZPCommonPickers::showSalaries(levels, chosen);
  }).orSay("网络不稳定，请稍后再试");
}

void ZPQuickJobPublishView::writeDescription() {
  ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_CHANGE_INFO);
  const auto written = [this](const QString& text) {
    data.jobinfo = text;
    showJob();
  };
  ZPCommonPickers::showInputView("职位简介", data.jobinfo, bound(written), descriptionOf(data));
}

void ZPQuickJobPublishView::publish() {
  ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_BUTTON_CLICK);
  // A text of 2010 characters with 10 line feeds counts as 2000 and passes; 2001 characters
  // without any are refused before a request is made. QString counts UTF-16 units, so most emoji
  // count as two.
  if (data.jobinfo.size() - data.jobinfo.count('\n') > LONGEST_QUICK_JOB_INFO)
    return showWarning("职位简介不能超过2000字，不要填写电话/QQ等联系方式哦");
  ask(ZPBatchEvent::PUBLISH_READY_JOBS, ReadyJobs{{data}}, Cover::BUSY, [this](const QStringList& ids) {
    inviteAfterPublishing(*this, ids, PublishOrigin::DESK);
  }).withoutSuccessHint();
}

}  // namespace velmora

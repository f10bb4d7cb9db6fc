#include "zp/jobs/form/ZPJobPublishEditView.h"

#include "events/Reports.h"
#include "ui/alerts/Hints.h"
#include "zp/Reports.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/lastinfo/JobTexts.h"

namespace velmora {
namespace {

constexpr qint64 STAYS_AFTER_SAVING_MS = 2000;

}  // namespace

ZPJobPublishEditView::ZPJobPublishEditView(const ZPPublishJobVO& published)
    : Keeping("修改职位", "保存修改", JobTemplet::EDIT), companyName_(published.companyname) {
  job = published;
  job.jobcontent = JobValues::plainText(job.jobcontent);
  hear(ZPJobEvent::EDIT_PUBLISH_JOB_DATA, [this](const Edited<ZPPublishJobVO>& saved, Nothing) {
    changeFlag = changeFlag && job != saved.his();
    edited_.saved(saved.his());
    if (!changeFlag) forgetKept();
  });
}

void ZPJobPublishEditView::onBuilt() {
  uncover();
  showJob();
  readJob();
  edited_ = job;
  isStored_ = true;
  const QStringList kept = takeKept("job_" + job.infoid);
  for (qsizetype i = 0; i + 1 < kept.size(); i += 2)
    for (const auto& [key, text] : JOB_TEXTS)
      if (kept[i] == key) job.*text = kept[i + 1];
  changeFlag = job != edited_.stored();
  jobTypeData = JobValues::optionsOf(job.jobtypeid, job.jobtype);
  showJob();
}

QStringList ZPJobPublishEditView::unsaved() const {
  const auto wanted = Edited(edited_).saving(job);
  const bool isElsewhere = wanted.isTouched(JobValues::areaOf);
  QStringList edits;
  for (const auto& [key, text] : JOB_TEXTS)
    if (wanted.isTouched(text) || (isElsewhere && std::ranges::count(PLACE_TEXTS, text))) edits << key << job.*text;
  return edits;
}

void ZPJobPublishEditView::readJob() {
  readFields();
  job.companyname = companyName_;
}

void ZPJobPublishEditView::chooseJobType() {
  job.ispromotion ? showWarning("精品职位无法修改职位类别啦") : JobFormView::chooseJobType();
}

void ZPJobPublishEditView::showPublishStation(const ZPWorkAreaVo& area) {
  JobFormView::showPublishStation(area);
  changeFlag = true;  // the mark on the map may have moved
}

void ZPJobPublishEditView::onSubmit() {
  ZPReport::withKind(ReportLogData::REVISE_JOBPUBLISH_PUBLISHBTN_CLICK);
  readJob();
  if (!passes(checksOfEditedJob(job), ReportLogData::SHOW_REVISE_ERRORMESSAGE)) return;
  ask(ZPJobEvent::EDIT_PUBLISH_JOB_DATA, edited_.saving(job), Cover::BUSY, [this, sent = job] {
    if (job != sent) return;  // he has changed more since
    lock();
    closing_.start(STAYS_AFTER_SAVING_MS, [this] { close(); });
  });
}

}  // namespace velmora

/*
 * Loads a published job into the form and sends the recruiter's changes. `edited_` holds the state
 * to compare with: onBuilt() sets it once the fields are filled, onSubmit() derives the request
 * from it, and the listener in the constructor moves it on after a save.
 */
#include "zp/jobs/form/ZPJobPublishEditView.h"

#include "events/Reports.h"
#include "ui/alerts/Hints.h"
#include "zp/Reports.h"
#include "zp/jobs/form/JobValues.h"

namespace velmora {
namespace {

constexpr qint64 STAYS_AFTER_SAVING_MS = 2000;

}  // namespace

ZPJobPublishEditView::ZPJobPublishEditView(const ZPPublishJobVO& published)
    : JobFormView("修改职位", "保存修改", JobTemplet::EDIT), companyName_(published.companyname) {
  job = published;
  job.jobcontent = JobValues::plainText(job.jobcontent);
  hear(ZPJobEvent::EDIT_PUBLISH_JOB_DATA, [this](const Edited<ZPPublishJobVO>& saved, Nothing) {
    // Input that differs from what was saved keeps the flag set, so the question before leaving
    // still appears.
    changeFlag = changeFlag && job != saved.edited();
    edited_.saved(saved.edited());
  });
}

void ZPJobPublishEditView::onBuilt() {
  uncover();
  showJob();
  // Reads the fields back before `edited_` is set. Any change that the fields themselves make to a
  // text is then part of the starting state and does not count as an edit.
  readJob();
  edited_ = job;
  jobTypeData = JobValues::optionsOf(job.jobtypeid, job.jobtype);
}

void ZPJobPublishEditView::readJob() {
  readFields();
  // Puts the published name back, whatever readFields() has stored there.
  job.companyname = companyName_;
}

void ZPJobPublishEditView::chooseJobType() {
  job.ispromotion ? showWarning("精品职位无法修改职位类别啦") : JobFormView::chooseJobType();
}

void ZPJobPublishEditView::showPublishStation(const ZPWorkAreaVo& area) {
  JobFormView::showPublishStation(area);
  changeFlag = true;  // the position on the map may have changed
}

void ZPJobPublishEditView::onSubmit() {
  ZPReport::withKind(ReportLogData::REVISE_JOBPUBLISH_PUBLISHBTN_CLICK);
  readJob();
  if (!passes(checksOfEditedJob(job), ReportLogData::SHOW_REVISE_ERRORMESSAGE)) return;
  ask(ZPJobEvent::EDIT_PUBLISH_JOB_DATA, edited_.saving(job), Cover::BUSY, [this] {
    // After a successful save the form is locked and stays for STAYS_AFTER_SAVING_MS, then closes
    // itself.
    lock();
    closing_.start(STAYS_AFTER_SAVING_MS, [this] { close(); });
  });
}

}  // namespace velmora

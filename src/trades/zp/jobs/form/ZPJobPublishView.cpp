#include "zp/jobs/form/ZPJobPublishView.h"

#include "events/Reports.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "zp/Reports.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/lastinfo/JobTexts.h"
#include "zp/jobs/lastinfo/ZPPublishProxy.h"
#include "zp/talent/AutoInvitation.h"

namespace velmora {
namespace {

// Returns a new job with the contact, the benefits and the place of the last job. If that place has no position on the
// map, drops its district: the recruiter then has to choose the place again on the map screen.
ZPPublishJobVO successorOf(const ZPPublishJobVO& last) {
  ZPPublishJobVO next;
  next.contactperson = last.contactperson;
  next.phone = last.phone;
  next.welfareid = last.welfareid;
  next.welfarestring = last.welfarestring;
  for (const auto part : PLACE_TEXTS) next.*part = last.*part;
  if (!last.longitude.isEmpty() && !last.latitude.isEmpty()) return next;
  next.longitude.clear();
  next.latitude.clear();
  next.displocalids = last.displocalids.section(',', 0, 0) + ",,";
  next.displocalnames = last.displocalnames.section(',', 0, 0) + ",,";
  return next;
}

}  // namespace

ZPJobPublishView::ZPJobPublishView(int origin)
    : JobFormView("发布职位", "立即发布", JobTemplet::PUBLISH),
      fromFlag(origin),
      zpLastInfoManager_(Framework::getInstance().bean<ZPLastInfoManager>("zpLastInfoManager")),
      // At logout, store the draft in the database only. zpLastInfoManager_ would also keep the draft in memory, and
      // the next merchant would get it.
      merchantGone_(UserSession::instance().onEnd([this] {
        if (std::exchange(changeFlag, false))
          std::ignore = ZPPublishProxy::insertData(job, zpLastInfoManager_->userInfo->selfUid);
      })) {
  // Do not store the input as a draft once it is published. Listen for the event, because the function given to ask()
  // is not called while another screen covers the form.
  hear(ZPJobEvent::POST_PUBLISH_JOB_DATA, [this](const NewJob& made, auto&) {
    if (made.form != id_ && made.job != job) return;
    given_ = made.job;
    given_->type = ZPPublishJobVO::PUBLISHED;
    changeFlag = changeFlag && job != made.job;
    if (!busy() && !changeFlag && !isUserBusy(this)) close();
  });
  ZPReport::withKind(namesCompany ? ReportLogData::SHOW_JOBPUBLISHVIEW_WITHOUT_COMPANYNAME
                                  : ReportLogData::SHOW_JOBPUBLISHVIEW_WITH_COMPANYNAME);
}

void ZPJobPublishView::onBuilt() {
  showPrompt("只需30秒，闪电发布职位！");
  ask(ZPJobEvent::GET_PUBLISH_JOB_DATA, {}, Cover::NONE, [this](const ZPPublishJobVO& last) {
    prefill(last);
    uncover();
  }).orElse([this](const Failure&) { uncover(); });
}

// Fills the form, except for fields that are filled in already. A tap on "back" removes the busy cover, so the
// recruiter can type before the data is loaded.
void ZPJobPublishView::prefill(const ZPPublishJobVO& last) {
  const ZPPublishJobVO begun = job;
  given_ = last;
  job = last.type == ZPPublishJobVO::DRAFT ? last : successorOf(last);
  if (!namesCompany) job.companyname = last.companyname;
  const bool hasPlace = JobValues::hasLocality(begun) || !begun.address.isEmpty();
  if (hasPlace)
    for (const auto part : PLACE_TEXTS) job.*part = begun.*part;
  for (const auto& [key, field] : JOB_TEXTS)
    if (!(begun.*field).isEmpty()) job.*field = begun.*field;
  showJob();
  if (!hasPlace && !JobValues::hasLocality(last))
    finder_.emplace([this](const ZPWorkAreaVo& here) { takePosition(here); });
}

void ZPJobPublishView::takePosition(const ZPWorkAreaVo& here) {
  JobValues::setLocality(job, here);
  if (!here.address.isEmpty() && std::exchange(job.address, here.address) != here.address) job.addressid.clear();
  showChoices();
}

void ZPJobPublishView::showPublishStation(const ZPWorkAreaVo& area) {
  finder_.reset();
  JobFormView::showPublishStation(area);
}

void ZPJobPublishView::onFocusOut(const QString& field) {
  if (field != JobField::NAME || !job.jobtype.isEmpty()) return;
  getJobTypeFlag = true;
  const JobTypeQuery query{job.jobname, job.displocalids.section(',', 0, 0)};
  ask(ZPJobEvent::GET_PUBLISH_JOBTYLE_DATA, query, Cover::NONE, [this](const JobOptions& path) {
    if (getJobTypeFlag && !path.isEmpty()) setJobType(path);
  }).orElse([](const Failure&) {});
}

void ZPJobPublishView::chooseJobType() {
  getJobTypeFlag = false;
  JobFormView::chooseJobType();
}

void ZPJobPublishView::onSubmit() {
  ZPReport::withKind(ReportLogData::JOBPUBLISH_PUBLISHBTN_CLICK);
  getJobTypeFlag = false;
  readFields();
  if (!namesCompany && job.companyname.isEmpty()) job.companyname = zpUserInfo->companyName();
  if (!passes(checksOfNewJob(job, namesCompany), ReportLogData::SHOW_ERRORMESSAGE)) return;
  finder_.reset();
  const NewJob made{job, zpLastInfoManager_->lastData(), id_};
  ask(ZPJobEvent::POST_PUBLISH_JOB_DATA, made, Cover::BUSY, [this](const QString& id) {
    inviteAfterPublishing(*this, {id}, fromFlag);
  }).withoutSuccessHint();
}

// --- Leaving

bool ZPJobPublishView::keepUnsaved() {
  isKept_ |= changeFlag;
  return !changeFlag || zpLastInfoManager_->saveDraft(job);
}

void ZPJobPublishView::destory() {
  if (destroyed() && std::exchange(changeFlag, false)) std::ignore = zpLastInfoManager_->saveDraft(job);
  JobFormView::destory();
}

void ZPJobPublishView::askToLeave(const QString& question) {
  const auto cancelDataToDrafts = [this] {
    changeFlag = false;
    if (isKept_) zpLastInfoManager_->dropDraft(given_);
    close();
  };
  const auto save = [this] {
    // If the job was published while this question was open, `changeFlag` is false, and there is nothing to save.
    if (changeFlag) saveDataToDrafts();
    close();
  };
  askBeforeLeaving(question, {{"保存", {bound(save)}}, {"不保存", {bound(cancelDataToDrafts)}}});
  ZPReport::withKind(ReportLogData::SHOW_DRAFTS_TIPS);
}

void ZPJobPublishView::saveDataToDrafts() {
  changeFlag = false;
  ZPReport::withKind(ReportLogData::SAVE_ASDRAFTS_CLICK);
  if (!zpLastInfoManager_->saveDraft(job)) showWarning("草稿未能存入手机，退出登录后将丢失");
}

}  // namespace velmora

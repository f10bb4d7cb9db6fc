/*
 * Supplies the starting values of a job form from three sources in turn: the value in memory, the
 * stored draft and the server. lastData_ is the shared state: getLastInfo() fills it once, and the
 * methods for drafts and published jobs change it along with the database. getModifyInfo() uses
 * the same request with an id, but neither reads nor changes lastData_.
 */
#include "zp/jobs/lastinfo/ZPLastInfoManager.h"

#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"
#include "zp/jobs/lastinfo/JobTexts.h"
#include "zp/jobs/lastinfo/ZPPublishProxy.h"

namespace velmora {
namespace {

ZPPublishJobVO publishedJobOf(const Json& result) {
  ZPPublishJobVO job;
  job.type = ZPPublishJobVO::PUBLISHED;
  job.ispromotion = result["ispromotion"].toInt();
  for (const auto& [key, field] : JOB_TEXTS) job.*field = result[key].text();
  // Comes after the loop, so that a title from the server wins over whatever the loop has put into
  // jobname.
  if (result["title"].hasValue()) job.jobname = result["title"].text();
  return job;
}

}  // namespace

Call ZPLastInfoManager::fetch(const QString& infoid) {
  Parameters asked{{"uid", userInfo->selfUid}};
  // Without an id the server is asked for the last job, as getLastInfo() does; with one, for that
  // job.
  if (!infoid.isEmpty()) asked.append({"infoid", infoid});
  return hire_.command(ZPInterfaceConfig::GET_LASTED_INFO, asked);
}

void ZPLastInfoManager::getLastInfo(const Reply<ZPPublishJobVO>& reply) {
  if (!lastData_) lastData_ = ZPPublishProxy::selecteData(userInfo->selfUid);
  // Answers before getLastInfo() returns. Only the server's answer comes later.
  if (lastData_) return reply(*lastData_);
  fetch({}).readPage([this](const Json& page) { return lastJobOf(page); },
                     [this, reply](const Outcome<ZPPublishJobVO>& job) {
                       // If lastData_ was set during the request, keep it: the recruiter has saved a draft or published
                       // a job.
                       if (job && !lastData_) lastData_ = *job;
                       reply(job);
                     });
}

// Returns the job that was published last. If the server sends none, takes company and contact from the recruiter's
// profile.
std::optional<ZPPublishJobVO> ZPLastInfoManager::lastJobOf(const Json& page) const {
  if (!page.isObject()) {
    DLogger::log("json 数据转换失败");
    return std::nullopt;
  }
  // An envelope that does not open, or whose result is no object, is not reported as a failure:
  // the profile below is used instead.
  if (const Outcome<Json> result = HIRE_ENVELOPE.open(page); result && result->isObject())
    return publishedJobOf(*result);
  ZPPublishJobVO job;
  job.type = ZPPublishJobVO::PUBLISHED;
  job.companyname = zpUserInfo->companyName();
  job.contactperson = zpUserInfo->contact;
  job.phone = zpUserInfo->phone;
  return job;
}

bool ZPLastInfoManager::saveDraft(const ZPPublishJobVO& draft) {
  lastData_ = draft;
  return ZPPublishProxy::insertData(draft, userInfo->selfUid);
}

void ZPLastInfoManager::dropDraft(const std::optional<ZPPublishJobVO>& former) {
  // Storing the former draft again overwrites the unwanted one. The cast drops the [[nodiscard]]
  // result: if storing fails, the draft is still in memory.
  if (former && former->type == ZPPublishJobVO::DRAFT) return void(saveDraft(*former));
  lastData_ = former;
  ZPPublishProxy::deleteAllData(userInfo->selfUid);
}

void ZPLastInfoManager::updateLastData(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& former) {
  // Keeps a draft that was saved while the job was being sent. Example: draft A was there at
  // sending, so `former` is A; the recruiter then saves B. B differs from A and from the job, so
  // it stays. If lastData_ is still A, the job replaces it.
  if (lastData_ && lastData_->type == ZPPublishJobVO::DRAFT && lastData_ != former && lastData_ != job) return;
  lastData_ = job;
  // The job may have come from a draft. Without this line the next call would take the published
  // job for a draft to be kept.
  lastData_->type = ZPPublishJobVO::PUBLISHED;
  ZPPublishProxy::deleteAllData(userInfo->selfUid);
}

void ZPLastInfoManager::getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply, qint64 deadlineMs) {
  fetch(infoid).within(deadlineMs).read(publishedJobOf, [reply](const Outcome<ZPPublishJobVO>& job) {
    // A job without an id cannot be edited, so it is answered as a failure although the request
    // itself succeeded.
    if (job && !job->infoid.isEmpty()) return reply(job);
    Failure failure = job ? Failure{ResultCode::FAIL_SERVER_DATA} : job.failure();
    failure.text = textOf(failure, "服务器处理失败");
    reply(failure);
  });
}

}  // namespace velmora

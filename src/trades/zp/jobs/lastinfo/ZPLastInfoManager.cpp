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
  if (result["title"].hasValue()) job.jobname = result["title"].text();
  return job;
}

}  // namespace

Call ZPLastInfoManager::fetch(const QString& infoid) {
  Parameters asked{{"uid", userInfo->selfUid}};
  if (!infoid.isEmpty()) asked.append({"infoid", infoid});
  return hire_.command(ZPInterfaceConfig::GET_LASTED_INFO, asked);
}

void ZPLastInfoManager::getLastInfo(const Reply<ZPPublishJobVO>& reply) {
  if (unstored_) return reply(*unstored_);
  if (const auto draft = ZPPublishProxy::selecteData(userInfo->selfUid, {}, onTheirWay_)) return reply(*draft);
  if (lastData_) return reply(*lastData_);
  fetch({}).readPage([this](const Json& page) { return lastJobOf(page); },
                     [this, reply](const Outcome<ZPPublishJobVO>& job) {
                       if (job && !lastData_) lastData_ = *job;  // he may have published one meanwhile
                       reply(job);
                     });
}

// For a recruiter of whom the server knows no job, his profile stands in.
std::optional<ZPPublishJobVO> ZPLastInfoManager::lastJobOf(const Json& page) const {
  if (!page.isObject()) {
    DLogger::log("json 数据转换失败");
    return std::nullopt;
  }
  if (const Outcome<Json> result = HIRE_ENVELOPE.open(page); result && result->isObject())
    return publishedJobOf(*result);
  ZPPublishJobVO job;
  job.type = ZPPublishJobVO::PUBLISHED;
  job.companyname = zpUserInfo->companyName();
  job.contactperson = zpUserInfo->contact;
  job.phone = zpUserInfo->phone;
  return job;
}

bool ZPLastInfoManager::saveDraft(ZPPublishJobVO& draft) {
  const bool isStored = ZPPublishProxy::insertData(draft, userInfo->selfUid);
  if (!isStored)
    unstored_ = draft;
  else if (unstored_ && unstored_->infoid == draft.infoid)
    unstored_.reset();
  return isStored;
}

void ZPLastInfoManager::dropDraft(const ZPPublishJobVO& draft, std::optional<ZPPublishJobVO> former) {
  if (draft.infoid.isEmpty()) return;  // nothing of it was kept
  for (const ZPPublishJobVO& sent : onTheirWay_)
    if (sent.infoid == draft.infoid) former = sent;
  if (former && former->type == ZPPublishJobVO::DRAFT) return void(saveDraft(*former));
  if (unstored_ && unstored_->infoid == draft.infoid) unstored_.reset();
  ZPPublishProxy::deleteData(userInfo->selfUid, draft.infoid);
}

void ZPLastInfoManager::letGo(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft) {
  if (draft) onTheirWay_ += *draft;
  if (unstored_ == job) unstored_.reset();
}

void ZPLastInfoManager::takeBack(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft) {
  if (draft) onTheirWay_.removeOne(*draft);
  const auto stored = ZPPublishProxy::selecteData(userInfo->selfUid, job.infoid);
  ZPPublishJobVO last = stored && stored != draft ? *stored : job;  // he may have corrected it since
  std::ignore = saveDraft(last);
}

void ZPLastInfoManager::updateLastData(const ZPPublishJobVO& job, const std::optional<ZPPublishJobVO>& draft) {
  if (draft) onTheirWay_.removeOne(*draft);
  const auto stored = ZPPublishProxy::selecteData(userInfo->selfUid, job.infoid);
  if (stored == draft || stored == job) ZPPublishProxy::deleteData(userInfo->selfUid, job.infoid);
  lastData_ = job;
  lastData_->type = ZPPublishJobVO::PUBLISHED;
}

void ZPLastInfoManager::getModifyInfo(const QString& infoid, const Reply<ZPPublishJobVO>& reply, qint64 deadlineMs) {
  fetch(infoid).within(deadlineMs).read(publishedJobOf, [reply](const Outcome<ZPPublishJobVO>& job) {
    if (job && !job->infoid.isEmpty()) return reply(job);
    Failure failure = job ? Failure{ResultCode::FAIL_SERVER_DATA} : job.failure();
    failure.text = textOf(failure, "服务器处理失败");
    reply(failure);
  });
}

}  // namespace velmora

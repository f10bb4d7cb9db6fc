#include "zp/batch/ZPBatchJobPublishModel.h"

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "events/CompanyEvents.h"
#include "forms/publication/PublicationData.h"
#include "ui/alerts/Hints.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

constexpr int SOURCE_OF_VIP = 6, SOURCE_OF_USER = 0;
// A little less than the longest wait, so that its screen hears of the end.
constexpr int LATEST_RECEIPT_OF_JOBS_MS = ZPBatchEvent::BATCH_JOB_PUBLISH_SUBMIT.timeoutMs - 100;

// A failure for which the server had no words gets these.
template <class Data>
Reply<Data> orSaying(const QString& words, const Reply<Data>& reply) {
  return [=](const Outcome<Data>& outcome) {
    if (outcome || !outcome.failure().text.isEmpty()) return reply(outcome);
    reply(Failure{outcome.failure().code, words});
  };
}

std::optional<ProposedJobs> proposedJobsOf(const Json& rows) {
  if (!rows.isList()) return std::nullopt;
  ProposedJobs jobs;
  for (const Json& row : rows.items()) {
    if (!row.isObject()) continue;
    ZPBatchPublishVo& proposed = *jobs.emplace_back(std::make_shared<ZPBatchPublishVo>());
    proposed.job = QuickJobVo::parse(row);
    proposed.isSelect = row["isSelect"].flag();
  }
  return jobs;
}

std::optional<QStringList> newJobIdsOf(const Json& result) {
  if (!result.hasValue()) return std::nullopt;
  return result["Jobid"].text().split(',');
}

void tellLate(const QList<QuickJobVo>& jobs, const Outcome<QStringList>& ids) {
  const QString others = jobs.size() > 1 ? QString("等%1个").arg(jobs.size()) : QString();
  const QString names = "“" + jobs.first().jobTitle + "”" + others;
  if (ids) return showSuccess(names + "职位发布成功");
  const QString& reason = ids.failure().text;
  showWarning(names + (reason.isEmpty() ? ZPBatchEvent::PUBLISH_FAILED : "职位发布失败！" + reason));
}

QString jobsAsJson(const QList<QuickJobVo>& jobs) {
  QJsonArray rows;
  for (const QuickJobVo& job : jobs)
    rows.append(
        QJsonObject{{"jobid", job.jobId}, {"jobinfo", job.jobinfo}, {"salid", job.salId}, {"jobtitle", job.jobTitle}});
  return QString::fromUtf8(QJsonDocument(rows).toJson(QJsonDocument::Compact));
}

}  // namespace

ZPBatchJobPublishModel::ZPBatchJobPublishModel() {
  using namespace ZPBatchEvent;
  serve(SET_COMPANY_INFO, &ZPBatchJobPublishModel::saveShop);
  serve(GET_RECRUITJOBS_EVENT, &ZPBatchJobPublishModel::getJobs);
  serve(BATCH_JOB_PUBLISH_GET_SAL, [this](const Reply<JobOptions>& reply) {
    zpJobOptionsModel->get({JobOptionType::SALARY}, orSaying("网络不稳定，请稍后再试", reply));
  });
}

void ZPBatchJobPublishModel::req(const HandleTokenPtr& token) {
  for (const PublishRequest* request :
       {&ZPBatchEvent::BATCH_JOB_PUBLISH_SUBMIT, &ZPBatchEvent::QUICK_JOB_PUBLISH_SUBMIT})
    if (token->eventType == *request) publish(*request, token);
}

void ZPBatchJobPublishModel::saveShop(const ShopRecord& shop, const Reply<Nothing>& reply) {
  const Parameters fields{{"typeid", shop.type},     {"entname", shop.companyname}, {"address", shop.address},
                          {"phone", shop.phone},     {"longitude", shop.longitude}, {"latitude", shop.latitude},
                          {"localid", shop.localid}, {"sqid", shop.sqid},           {"uid", userInfo->selfUid}};
  hire_.command(ZPInterfaceConfig::SET_COMINFO, fields).confirm([=, this](const Outcome<Nothing>& saved) {
    if (!saved) {
      showWarning("服务异常，请稍后重试！");
      return reply(saved);
    }
    zpUserInfo->createqy = 1;
    zpUserInfo->setCompanyName(shop.companyname);
    broadcast(ZPBatchEvent::UPDATE_COMPANY_INFO);
    reply(saved);
  });
}

void ZPBatchJobPublishModel::getJobs(int shopType, const Reply<ProposedJobs>& reply) {
  hire_.command(ZPInterfaceConfig::GET_COMPANYJOB_LIST, {{"uid", userInfo->selfUid}, {"type", shopType}})
      .read(proposedJobsOf, orSaying("网络问题，请稍后重试", reply));
}

// Far longer than a screen may wait: a job that is taken late must be known as taken, or it would be sent again. The
// outcome also finds a recruiter whose screen has given up, or who has left it.
void ZPBatchJobPublishModel::publish(const PublishRequest& request, const HandleTokenPtr& token) {
  const QList<QuickJobVo> jobs = token->carried(request);
  const bool isBatch = &request == &ZPBatchEvent::BATCH_JOB_PUBLISH_SUBMIT;
  QSet<QString> sent;
  for (const QuickJobVo& job : jobs) sent.insert(job.jobId);
  if (underWay_.intersects(sent)) return token->result(Failure{ResultCode::FAIL_CLIENT, "该职位正在发布中，请稍候"});
  underWay_ += sent;
  Parameters fields{{"uid", userInfo->selfUid},
                    {"PostSourceID", PublicationDeviceTypeData::getDeviceType()},
                    {"source", zpUserInfo->isVip() ? SOURCE_OF_VIP : SOURCE_OF_USER}};
  fields.insert(isBatch ? fields.size() : 1, {"check", isBatch});
  fields.append({"jobs", jobsAsJson(jobs)});
  hire_.command(ZPInterfaceConfig::BATCH_PUBLISH_JOB, fields)
      .within(LATEST_RECEIPT_OF_JOBS_MS)
      .read(newJobIdsOf, [=, this](const Outcome<QStringList>& ids) {
        underWay_ -= sent;
        if (ids) broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
        if (token->destroyed()) return tellLate(jobs, ids);
        token->result(request, ids);
      });
}

}  // namespace velmora

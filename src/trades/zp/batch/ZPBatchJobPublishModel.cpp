#include "zp/batch/ZPBatchJobPublishModel.h"

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "events/CompanyEvents.h"
#include "forms/publication/PublicationData.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

constexpr int SOURCE_OF_VIP = 6, SOURCE_OF_USER = 0;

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
  serve(BATCH_JOB_PUBLISH_SUBMIT, [this](const QList<QuickJobVo>& jobs, auto answer) {
    publish(jobs, true, BATCH_JOB_PUBLISH_SUBMIT.timeoutMs, answer);
  });
  serve(QUICK_JOB_PUBLISH_SUBMIT, [this](const QuickJobVo& job, auto answer) {
    publish({job}, false, QUICK_JOB_PUBLISH_SUBMIT.timeoutMs, answer);
  });
}

void ZPBatchJobPublishModel::saveShop(const ShopRecord& shop, const Reply<Nothing>& reply) {
  const Parameters fields{{"typeid", shop.type},     {"entname", shop.companyname}, {"address", shop.address},
                          {"phone", shop.phone},     {"longitude", shop.longitude}, {"latitude", shop.latitude},
                          {"localid", shop.localid}, {"sqid", shop.sqid},           {"uid", userInfo->selfUid}};
  hire_.command(ZPInterfaceConfig::SET_COMINFO, fields).confirm([=, this](const Outcome<Nothing>& saved) {
    if (!saved) return reply(Failure{saved.failure().code, "服务异常，请稍后重试！"});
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

// It waits as long as the screen does: a slow success must not look like a failure, which invites a second post.
void ZPBatchJobPublishModel::publish(const QList<QuickJobVo>& jobs, bool isBatch, int deadlineMs,
                                     const Reply<QStringList>& reply) {
  Parameters fields{{"uid", userInfo->selfUid},
                    {"PostSourceID", PublicationDeviceTypeData::getDeviceType()},
                    {"source", zpUserInfo->isVip() ? SOURCE_OF_VIP : SOURCE_OF_USER}};
  fields.insert(isBatch ? fields.size() : 1, {"check", isBatch});
  fields.append({"jobs", jobsAsJson(jobs)});
  hire_.command(ZPInterfaceConfig::BATCH_PUBLISH_JOB, fields)
      .within(deadlineMs)
      .read(newJobIdsOf, [=, this](const Outcome<QStringList>& ids) {
        if (ids) broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
        orSaying("职位发布失败，请稍后重试", reply)(ids);
      });
}

}  // namespace velmora

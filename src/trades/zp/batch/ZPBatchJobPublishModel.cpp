#include "zp/batch/ZPBatchJobPublishModel.h"

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "events/CompanyEvents.h"
#include "forms/publication/PublicationData.h"
#include "screens/Hints.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

constexpr int SOURCE_OF_VIP = 6, SOURCE_OF_USER = 0;
constexpr int ANSWER_MS = 100;  // so much earlier than the screen the call gives up, so that the screen hears of it
constexpr char PUBLISH_FAILED[] = "职位发布失败，请稍后重试";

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

void tellWhoHasLeft(const QList<QuickJobVo>& jobs, const Outcome<QStringList>& ids) {
  const QString others = jobs.size() > 1 ? QString("等%1个").arg(jobs.size()) : QString();
  const QString names = "“" + jobs.first().jobTitle + "”" + others;
  if (ids) return showSuccess(names + "职位发布成功");
  const QString& reason = ids.failure().text;
  showWarning(names + (reason.isEmpty() ? PUBLISH_FAILED : "职位发布失败！" + reason));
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

// It waits as long as the screen does: a slow success must not look like a failure, which invites a second post. A job
// that is on its way is not sent again by one who has left the screen meanwhile, and the outcome finds him anywhere.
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
      .within(request.timeoutMs - ANSWER_MS)
      .read(newJobIdsOf, [=, this](const Outcome<QStringList>& ids) {
        underWay_ -= sent;
        if (ids) broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
        if (token->destroyed()) return tellWhoHasLeft(jobs, ids);
        orSaying<QStringList>(PUBLISH_FAILED, [&](const auto& outcome) { token->result(request, outcome); })(ids);
      });
}

}  // namespace velmora

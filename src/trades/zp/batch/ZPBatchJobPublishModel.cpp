/*
 * Talks to the recruiting server about a shop and its ready-made jobs. The constructor registers
 * handlers for the two read requests and defines the two changes, saving the shop and publishing
 * jobs. Each change sends its command first; the follow-up steps then update the shared user data
 * or the stored descriptions, and broadcast an event.
 */
#include "zp/batch/ZPBatchJobPublishModel.h"

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "events/CompanyEvents.h"
#include "forms/publication/PublicationData.h"
#include "services/changes/Changes.h"
#include "zp/Reports.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {
namespace {

// An answer that is not a list gives nullopt, whereas an empty list is a valid answer without
// proposals.
std::optional<ProposedJobs> proposedJobsOf(const Json& rows) {
  if (!rows.isList()) return std::nullopt;
  ProposedJobs jobs;
  for (const Json& row : rows.items()) {
    // Skip a job without a title: the recruiter could not tell what it is.
    if (row["jobtitle"].text().trimmed().isEmpty()) continue;
    ZPBatchPublishVo& proposed = *jobs.emplace_back(std::make_shared<ZPBatchPublishVo>());
    proposed.job = QuickJobVo::parse(row);
    proposed.isSelect = row["isSelect"].flag();
  }
  return jobs;
}

// The ids arrive as one text: "12,15" becomes the two ids "12" and "15".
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
  serve(GET_RECRUITJOBS_EVENT, &ZPBatchJobPublishModel::getJobs);
  // Salaries come from the job options model, which gets the caller's reply and answers it
  // directly.
  serve(BATCH_JOB_PUBLISH_GET_SAL,
        [this](const Reply<JobOptions>& reply) { zpJobOptionsModel->get({JobOptionType::SALARY}, reply); });
  defineChanges();
}

void ZPBatchJobPublishModel::defineChanges() {
  using namespace ZPBatchEvent;
  Changes::instance()
      .define(SET_COMPANY_INFO, std::bind_front(&ZPBatchJobPublishModel::saveShop, this))
      .to([](auto&) { return ChangeTarget(); })  // no id: a recruiter has only one company
      .then([this](const ShopRecord& shop, Nothing) {
        // The user data is updated before the broadcast, so that listeners already find the new
        // company name.
        zpUserInfo->createqy = 1;
        zpUserInfo->setCompanyName(shop.companyname);
        broadcast(UPDATE_COMPANY_INFO);
      })
      .repeatable()
      .orSaying("服务异常，请稍后重试！");
  Changes::instance()
      .define(PUBLISH_READY_JOBS, std::bind_front(&ZPBatchJobPublishModel::publish, this))
      .to([](const ReadyJobs& ready) {
        // Jobs 7 and 9 give the target id "7,9", their titles joined by "、", and the list of both
        // single ids.
        QStringList ids, titles;
        for (const QuickJobVo& job : ready.jobs) {
          ids += job.jobId;
          titles += job.jobTitle;
        }
        return ChangeTarget{ids.join(','), titles.join("、"), ids};
      })
      .publishing()
      .then([this](const ReadyJobs& ready, auto&) {
        // Tells each job's description storage which text was published, since a rewritten
        // description is kept only until then.
        for (const QuickJobVo& job : ready.jobs) descriptionOf(job).arrived(job.jobinfo);
        broadcast(ZPJobEvent::JOB_CHANGED);
      })
      .reporting([](const ReadyJobs& ready, bool isDone) {
        // Only failures are reported here; the key depends on whether the jobs were proposed for a
        // kind of shop.
        if (!isDone)
          ZPReport::withKind(ready.isForShop ? ZPReportLogData::BATCHPUBLISH_PUBLISHFAIL_SHOW
                                             : ZPReportLogData::ONEBATCHPUBLISH_PUBLISHFAIL_SHOW);
      })
      .orSaying("职位发布失败，请稍后重试");
}

void ZPBatchJobPublishModel::saveShop(const ShopRecord& shop, const Reply<Nothing>& reply) {
  const Parameters fields{{"typeid", shop.type},     {"entname", shop.companyname}, {"address", shop.address},
                          {"phone", shop.phone},     {"longitude", shop.longitude}, {"latitude", shop.latitude},
                          {"localid", shop.localid}, {"sqid", shop.sqid},           {"uid", userInfo->selfUid}};
  hire_.command(ZPInterfaceConfig::SET_COMINFO, fields).changing().confirm(reply);
}

void ZPBatchJobPublishModel::getJobs(int shopType, const Reply<ProposedJobs>& reply) {
  hire_.command(ZPInterfaceConfig::GET_COMPANYJOB_LIST, {{"uid", userInfo->selfUid}, {"type", shopType}})
      .read(proposedJobsOf, reply);
}

void ZPBatchJobPublishModel::publish(const ReadyJobs& ready, const Reply<QStringList>& reply) {
  Parameters fields{{"uid", userInfo->selfUid},
                    {"PostSourceID", PublicationDeviceTypeData::getDeviceType()},
                    {"source", zpUserInfo->isVip() ? ZP_VIP : ZP_USER}};
  // Only the position of "check" varies. For a shop it goes to the end, giving uid, PostSourceID,
  // source, check; otherwise it goes to index 1, giving uid, check, PostSourceID, source. The jobs
  // follow last in both cases.
  fields.insert(ready.isForShop ? fields.size() : 1, {"check", ready.isForShop});
  fields.append({"jobs", jobsAsJson(ready.jobs)});
  hire_.command(ZPInterfaceConfig::BATCH_PUBLISH_JOB, fields).changing().read(newJobIdsOf, reply);
}

}  // namespace velmora

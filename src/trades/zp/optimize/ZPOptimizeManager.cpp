#include "zp/optimize/ZPOptimizeManager.h"

#include "model/UserInfo.h"

namespace velmora {
namespace {

Parameter recruitersUid() {
  return {"uid", UserInfo::getInstance().selfUid};
}

std::optional<QList<ZPJobVO>> waitingJobsOf(const Json& result) {
  if (!result.isList()) return std::nullopt;
  return result.list([](const Json& job) { return ZPJobVO{job["id"].text(), job["title"].text()}; });
}

std::optional<QList<ZPJobVO>> jobsNamedIn(const Json& ids, const QList<ZPJobVO>& sent) {
  if (!ids.isList()) return std::nullopt;
  QHash<QString, ZPJobVO> open;
  for (const ZPJobVO& job : sent) open.insert(job.zpJobId, job);
  QList<ZPJobVO> named;
  for (const Json& id : ids.items())
    if (open.contains(id.text())) named.append(open.take(id.text()));
  return named;
}

// The figures count whatever the page's code says.
std::optional<YesterdaysJobs> yesterdayOf(const Json& page) {
  const auto views = page["result"]["browsnums"].whole(), applications = page["result"]["delivernums"].whole();
  if (!views || !applications) return std::nullopt;
  return YesterdaysJobs{*views, *applications};
}

}  // namespace

void ZPOptimizeManager::getJobsWaitOptimizeInfo(int type, const Reply<QList<ZPJobVO>>& reply) {
  hire_.command(ZPInterfaceConfig::OPTIMIZED_ITEMS, {recruitersUid(), {"type", type}}).read(waitingJobsOf, reply);
}

void ZPOptimizeManager::batchDoOptimizeJobsHandler(int type, const QList<ZPJobVO>& jobs,
                                                   const Reply<QList<ZPJobVO>>& reply) {
  QStringList ids;
  for (const ZPJobVO& job : jobs) ids.append(job.zpJobId);
  hire_
      .command(ZPInterfaceConfig::BATCH_DO_OPTIMIZED, {recruitersUid(), {"type", type}, {"ids", ids.join(',')}},
               Cookie::RAW)
      .read([jobs](const Json& done) { return jobsNamedIn(done, jobs); }, reply);
}

void ZPOptimizeManager::yesterdayData(const Reply<YesterdaysJobs>& reply) {
  hire_.command(ZPInterfaceConfig::YESTERDAY_DATA, {recruitersUid()}).readPage(yesterdayOf, reply);
}

}  // namespace velmora

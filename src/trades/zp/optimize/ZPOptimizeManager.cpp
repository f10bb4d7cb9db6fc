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

QStringList idsOf(const QList<ZPJobVO>& jobs) {
  QStringList ids;
  for (const ZPJobVO& job : jobs) ids.append(job.zpJobId);
  return ids;
}

std::optional<YesterdaysJobs> yesterdayOf(const Json& figures) {
  if (!figures.isObject()) return std::nullopt;
  return YesterdaysJobs{figures["browsnums"].wholeNumber(), figures["delivernums"].wholeNumber()};
}

}  // namespace

// Defines the change OPTIMIZE_JOBS. It is repeatable(), so that after a run without an answer, the recruiter can start
// another one without being asked first. That is safe, because the new run leaves out all jobs that the first one may
// have optimised.
ZPOptimizeManager::ZPOptimizeManager() {
  Changes::instance()
      .define(OPTIMIZE_JOBS,
              [this](const OptimizeOrder& order, const Reply<QList<ZPJobVO>>& reply) {
                const Parameters fields{recruitersUid(), {"type", order.type}, {"ids", idsOf(order.jobs).join(',')}};
                hire_.command(ZPInterfaceConfig::BATCH_DO_OPTIMIZED, fields, Cookie::RAW)
                    .changing()
                    .within(HireCalls::ANSWER_MS)
                    .read([jobs = order.jobs](const Json& done) { return jobsNamedIn(done, jobs); }, reply);
              })
      .to([](const OptimizeOrder& order) {
        return ChangeTarget{QString::number(order.type) + '/' + idsOf(order.jobs).join(',')};
      })
      .repeatable();
}

void ZPOptimizeManager::getJobsWaitOptimizeInfo(int type, const Reply<QList<ZPJobVO>>& reply) {
  hire_.command(ZPInterfaceConfig::OPTIMIZED_ITEMS, {recruitersUid(), {"type", type}})
      .within(HireCalls::ANSWER_MS)
      .read(waitingJobsOf, reply);
}

// Lets the server optimise the jobs. Shows no message about the result, because the screen of the run shows it.
void ZPOptimizeManager::batchDoOptimizeJobsHandler(const OptimizeOrder& order, const Reply<QList<ZPJobVO>>& reply) {
  if (order_) abandonChange(*order_);
  order_ = std::make_shared<ChangeWatch>(ChangeWatch{.ended = [reply](const ChangeEnd& end) {
    if (!end.answer.has_value()) return reply(end.failure.value_or(Failure{}));
    reply(std::any_cast<const QList<ZPJobVO>&>(end.answer));
  }});
  Changes::instance().make(OPTIMIZE_JOBS, order, order_);
}

void ZPOptimizeManager::yesterdayData(const Reply<YesterdaysJobs>& reply) {
  hire_.command(ZPInterfaceConfig::YESTERDAY_DATA, {recruitersUid()}).readPage(whateverTheCode(yesterdayOf), reply);
}

}  // namespace velmora

#include <QtCore/QJsonArray>

#include "localserver/zp/HireService.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// Lists the jobs that a recruiter should refresh or promote, and refreshes or promotes them when the recruiter asks for
// it. Also counts yesterday's views and applications.
class JobOptimizer {
 public:
  explicit JobOptimizer(World& world) : jobs_(world.get<Jobs>()), resumes_(world.get<Resumes>()) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("optimizeditems", [this](Person& recruiter, const auto& values) {
      const auto type = typeOf(recruiter, values);
      return type ? QJsonValue(waiting(recruiter, *type)) : QJsonValue(QJsonValue::Undefined);
    });
    hire.onCommand("batchdooptimized", [this](Person& recruiter, const auto& values) {
      const auto type = typeOf(recruiter, values);
      return type ? QJsonValue(optimize(recruiter, *type, values.value("ids"))) : QJsonValue(QJsonValue::Undefined);
    });
    hire.onCommand("yesterdaydata", [this](Person& recruiter, const auto&) { return yesterday(recruiter); });
  }

 private:
  using Type = Job::Optimization;
  static constexpr int FEW_VIEWS = 8, DAYS_OF_WARNING = 3;

  static std::optional<Type> typeOf(const Person& recruiter, const HireService::Values& values) {
    const uint type = values.value("type").toUInt();
    if (type > (recruiter.recruiter["isvip"] == 1 ? Job::DELAY_PROMOTION : Job::NORMAL_REFRESH)) return std::nullopt;
    return Type(type);
  }

  static bool waits(const Job& job, Type type) {
    const QDateTime now = World::now();
    if (job.state != Job::OPEN) return false;
    if (type == Job::PROMOTION) return !job.isPremium() && job.views < FEW_VIEWS;
    if (type == Job::DELAY_PROMOTION) return job.isPremium() && job.premiumUntil < now.addDays(DAYS_OF_WARNING);
    return job.refreshed < now.addDays(-1);
  }

  QJsonArray waiting(const Person& recruiter, Type type) {
    QJsonArray found;
    for (const Job& job : jobs_.of(recruiter))
      if (waits(job, type)) found.append(QJsonObject{{"id", qint64(job.id)}, {"title", job.title}});
    return found;
  }

  // Refreshes or promotes the jobs with these ids, and returns the ids of the changed jobs. Skips a job that no longer
  // needs it, such as one that was refreshed in the meantime.
  QJsonArray optimize(const Person& recruiter, Type type, const QString& ids) {
    const QDateTime now = World::now();
    QJsonArray done;
    for (const QString& id : ids.split(',')) {
      Job* const job = jobs_.find(recruiter, id.toULongLong());
      if (!job || !waits(*job, type)) continue;
      if (type == Job::PROMOTION || type == Job::DELAY_PROMOTION)
        job->premiumUntil = (type == Job::PROMOTION ? now : job->premiumUntil).addDays(Job::PREMIUM_DAYS);
      else
        job->refreshed = now;
      done.append(qint64(job->id));
    }
    return done;
  }

  QJsonObject yesterday(const Person& recruiter) {
    int views = 0;
    for (const Job& job : jobs_.of(recruiter)) views += job.views;
    const auto applications = std::ranges::count_if(
        resumes_.filedBy(recruiter), [yesterday = World::now().date().addDays(-1)](const FiledResume& one) {
          return one.list == FiledResume::RECEIVED && one.time.date() == yesterday;
        });
    return {{"browsnums", views}, {"delivernums", int(applications)}};
  }

  Jobs& jobs_;
  Resumes& resumes_;
};

const World::Member<JobOptimizer> jobOptimizer;

}  // namespace
}  // namespace localserver

#include <QtCore/QJsonValue>

#include "localserver/zp/HireTerms.h"
#include "localserver/zp/Jobs.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls that list a recruiter's jobs, and of those that change one or several.
class JobListTerms {
 public:
  explicit JobListTerms(World& world) {
    commandTerms(world, "getjoblist")
        .has("uid", himself())
        .may("jobstate", oneOf({ANY, 0, 1, 3}))
        .may("jobtype", oneOf({ANY, 0, 1}))
        .may("jobclass", oneOf({ANY, USUAL, PREMIUM}))
        .inPages("p");
    commandTerms(world, "jobselecttype", CommandCookie::NONE).has("uid", himself());
    commandTerms(world, "dooptimized")
        .changes()
        .has("uid", himself())
        .has("ids", hisJobThat("is not shown", [](const Job& job) { return job.state == Job::OPEN; }))
        .has("type", [](const Asked& asked, const QString& value) {
          const bool isVip = isVipWhoAsks(asked);
          return oneOf(isVip ? QList<qint64>{Job::REFRESH, Job::PROMOTION} : QList<qint64>{Job::NORMAL_REFRESH})(asked,
                                                                                                                 value);
        });
    commandTerms(world, "updateappleytime").has("uid", himself()).has("infoid", hisJob());
    commandTerms(world, "cancelpromotion")
        .changes()
        .has("uid", himself())
        .has("infoid", hisJobThat("is no premium job", &Job::isPremium));
    commandTerms(world, "close")
        .changes()
        .has("uid", himself())
        .has("infoid", hisJobThat("is not open", [](const Job& job) {
               return job.state == Job::OPEN || job.state == Job::UNDER_REVIEW;
             }));
    commandTerms(world, "positionrecover")
        .changes()
        .has("uid", himself())
        .has("infoid", hisJobThat("was not closed", [](const Job& job) { return job.state == Job::CLOSED; }));
    const Judge againstCaches = number(0, 1000);
    Terms(world, "/zhaopin/job")
        .has("uid", somebody())
        .has("id",
             [](const Asked& asked, const QString& value) {
               const Person* const recruiter = asked.world.get<People>().find(asked.call.value("uid").toULongLong());
               const bool isThere = recruiter && asked.world.get<Jobs>().find(*recruiter, value.toULongLong());
               return isThere ? QString() : "no job of that recruiter";
             })
        .may("velmoraT", againstCaches);

    commandTerms(world, "optimizeditems").has("uid", himself()).has("type", kindOfRun);
    commandTerms(world, "batchdooptimized")
        .changes()
        .has("uid", himself())
        .has("type", kindOfRun)
        .has("ids", list(",", [](const Asked& asked, const QString& id) {
               const QList<QJsonValue> waiting =
                   toldByCommand(asked, "optimizeditems", {{"type", asked.call.value("type")}});
               const auto isIt = [&](const QJsonValue& job) { return job["id"].toInteger() == id.toLongLong(); };
               return std::ranges::any_of(waiting, isIt) ? QString() : "a job that does not wait for it";
             }));
    commandTerms(world, "yesterdaydata").has("uid", himself());
  }

 private:
  static constexpr int ANY = -1, USUAL = 1, PREMIUM = 11;

  static bool isVipWhoAsks(const Asked& asked) {
    return asked.merchant && HireService::kindOf(*asked.merchant) == HireService::VIP;
  }

  static QString kindOfRun(const Asked& asked, const QString& value) {
    return isVipWhoAsks(asked) ? integer(Job::REFRESH, Job::DELAY_PROMOTION)(asked, value)
                               : integer(Job::NORMAL_REFRESH, Job::NORMAL_REFRESH)(asked, value);
  }

  // Accepts only a job of the merchant for which `fits` returns true. For example, "positionrecover" is allowed only
  // for a closed job.
  static Judge hisJobThat(const QString& otherwise, std::function<bool(const Job&)> fits) {
    return [=](const Asked& asked, const QString& value) {
      const QString wrong = hisJob()(asked, value);
      // In some tests the server sends false data. Then the client may have seen the job in another state.
      const bool isMisled = asked.world.calls.untruths.mayExplain(asked.call);
      if (!wrong.isEmpty() || isMisled) return wrong;
      if (fits(*asked.world.get<Jobs>().find(*asked.merchant, value.toULongLong()))) return wrong;
      return "a job that " + otherwise;
    };
  }
};

const World::Member<JobListTerms> jobListTerms;

}  // namespace
}  // namespace localserver

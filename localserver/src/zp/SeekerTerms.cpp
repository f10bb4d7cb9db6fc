/*
 * Registers which fields five commands about job seekers may carry, and a check for each value. A
 * check returns an empty string if the value fits, or else the reason why it does not. Two of the
 * checks depend on earlier answers: they look up with toldByCommand() what the recruiter was told
 * before.
 */
#include <QtCore/QJsonValue>

#include "localserver/zp/HireTerms.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls about three kinds of job seekers: those in the recruiter's message tab,
// those with whom the recruiter has phoned, and those whom the site recommends.
class SeekerTerms {
 public:
  explicit SeekerTerms(World& world) {
    commandTerms(world, "messageresumelist")
        .has("uid", himself())
        .may("cache", is("1"))
        .may("sortid", [](const Asked& asked, const QString& value) {
          // The limits are worked out at each check, because the clock moves on. A value may lie
          // up to 365 days back and one minute ahead.
          const qint64 now = World::clock();
          return integer(now - LONGEST_STORED_MS, now + MINUTE_MS)(asked, value);
        });
    // The pattern asks for at least seven characters that do not begin with 400.
    commandTerms(world, "getresumebyphone")
        .has("uid", himself())
        .has("phone", like("(?!400).{7,}"))
        .has("imei", text(64));

    commandTerms(world, "getselectnumber").has("uid", himself()).has("v", is("1"));
    commandTerms(world, "getjobseekerlist")
        .has("uid", himself())
        .has("v", is("1"))
        .may("infoid", [](const Asked& asked, const QString& value) {
          // Jobs can come from either command, so the receipts of both are searched.
          QList<QJsonValue> published = toldByCommand(asked, "publishjob");
          published += toldByCommand(asked, "batchpublishjob");
          const auto areTheFirst = [&](const QJsonValue& receipt) {
            // Only the first two ids of one receipt count, in their order: for "7,8,9" the value
            // must be "7,8", and for "7" it is "7".
            return receipt["Jobid"].toVariant().toString().section(',', 0, MOST_JOBS - 1) == value;
          };
          return std::ranges::any_of(published, areTheFirst) ? QString() : "not the first jobs that he has published";
        });
    commandTerms(world, "pushjobseekerlist")
        .changes()
        .has("from_uid", himself())
        .has("to_uids", list(",", canBeInvited));
  }

 private:
  // Before any list of job seekers was told, the general check somebody() decides. After that, the
  // uid must be in a told list with `ispush` as the text "false"; a JSON boolean would not match.
  static QString canBeInvited(const Asked& asked, const QString& uid) {
    const QList<QJsonValue> told = toldByCommand(asked, "getjobseekerlist");
    if (told.isEmpty()) return somebody()(asked, uid);
    const bool isTold = std::ranges::any_of(told, [&](const QJsonValue& seeker) {
      return seeker["uid"].toVariant().toString() == uid && seeker["ispush"] == "false";
    });
    return isTold ? QString() : "nobody whom he was told to invite";
  }

  static constexpr int MOST_JOBS = 2;
  static constexpr qint64 MINUTE_MS = 60'000, LONGEST_STORED_MS = 365 * 24 * 60 * MINUTE_MS;
};

const World::Member<SeekerTerms> seekerTerms;

}  // namespace
}  // namespace localserver

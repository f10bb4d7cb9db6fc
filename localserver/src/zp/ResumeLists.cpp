#include <QtCore/QJsonArray>

#include "localserver/line/Paging.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// Serves a recruiter's lists of résumés, and the options to filter them by.
class ResumeLists {
 public:
  explicit ResumeLists(World& world) : resumes_(world.get<Resumes>()) {
    HireService& hire = world.get<HireService>();
    const auto choices = [&](const char* command, const char* id, const char* name, const QStringList& names) {
      QJsonArray rows;
      for (const QString& each : names) rows.append(QJsonObject{{id, rows.size()}, {name, each}});
      hire.onCommand(command, [rows](Person&, const Values&) { return rows; });
    };
    choices("agelist", "ageid", "agestring", Resumes::AGES);
    choices("wordexperlist", "experid", "expername", Resumes::EXPERIENCES);
    choices("edulist", "eduid", "eduname", Resumes::EDUCATIONS);
    choices("loadgroup", "groupid", "groupname", Resumes::GROUPS);

    hire.onCommand("deliverpositions", [this](Person& recruiter, const Values&) { return jobsAppliedFor(recruiter); });
    hire.onCommand("resumelist", [this](Person& recruiter, const Values& values) {
      QList<FiledResume> found = resumes_.filedBy(recruiter);
      found.removeIf([&](const FiledResume& one) { return !fits(one, values); });
      QJsonArray rows;
      for (const FiledResume& one : pageOf(found, values.value("p", "1").toUInt(), values.value("ps").toUInt()))
        rows.append(rowIn(values.value("type").toInt(), one));
      return rows;
    });
    hire.onCommand("resumeread", [this](Person& recruiter, const Values& values) {
      const qint64 id = values.value("rid").toLongLong();
      for (FiledResume& one : resumes_.filedBy(recruiter))
        if (one.id == id) return QJsonValue(one.read = true);
      // The id may be that of a card about a job seeker who has not applied, but only looked at the recruiter's phone
      // number. Store nothing for such a card: the app itself remembers that it was read.
      return ids::LOOKS.has(quint64(id)) ? QJsonValue(true) : QJsonValue(QJsonValue::Undefined);
    });
  }

 private:
  using Values = HireService::Values;

  // Returns a row of a list. Its date is when the recruiter got the résumé. Only in the list of downloads, a résumé
  // that was paid for has the date of its last update.
  QJsonObject rowIn(int list, const FiledResume& one) const {
    QJsonObject row = resumes_.row(one);
    if (list == FiledResume::DOWNLOADED && !one.free) row["updatedate"] = Resumes::dateOf(one.resume->updated);
    return row;
  }

  static bool fits(const FiledResume& one, const Values& values) {
    const auto allows = [&](const char* key, qint64 own) {
      const qint64 wanted = values.value(key).toLongLong();
      return wanted == 0 || wanted == own;
    };
    const int list = values.value("type").toInt();
    return (list == 0 ? one.group != 0 : one.list == list) && allows("gid", one.group) &&
           allows("pid", qint64(one.job.id)) && allows("age", one.resume->ageBand()) &&
           allows("exper", one.resume->experience) && allows("edu", one.resume->education);
  }

  QJsonArray jobsAppliedFor(const Person& recruiter) {
    std::map<quint64, Job> jobs;
    for (const FiledResume& one : resumes_.filedBy(recruiter))
      if (one.list == FiledResume::RECEIVED) jobs[one.job.id] = one.job;
    QJsonArray rows{QJsonObject{{"jobid", 0}, {"jobname", "不限"}}};
    for (const auto& [id, job] : jobs) {
      // If several shops offer the same work, add the shop to the names of these jobs.
      const auto isSameWork = [&job = job](const auto& other) { return other.second.work() == job.work(); };
      const bool isOnlyOne = std::ranges::count_if(jobs, isSameWork) == 1;
      rows.append(
          QJsonObject{{"jobid", qint64(id)}, {"jobname", isOnlyOne ? job.work() : job.title.section(' ', 0, 1)}});
    }
    return rows;
  }

  Resumes& resumes_;
};

const World::Member<ResumeLists> resumeLists;

}  // namespace
}  // namespace localserver

#include <QtCore/QJsonArray>

#include "localserver/zp/HireService.h"
#include "localserver/zp/Jobs.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// Recommends job seekers to a recruiter, for the company or for some of the jobs, and lets the recruiter invite them.
class Recommendations {
 public:
  explicit Recommendations(World& world) : resumes_(world.get<Resumes>()), jobs_(world.get<Jobs>()) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("getselectnumber", [this](Person& recruiter, const Values&) {
      return QJsonObject{
          {"num", NEAR_A_COMPANY},
          {"pushed", int(invited_[recruiter.uid].size())},
          {"sortid", lastInvited_.value(recruiter.uid, started_)}};
    });
    hire.onCommand("getjobseekerlist", std::bind_front(&Recommendations::list, this));
    hire.onCommand("pushjobseekerlist", std::bind_front(&Recommendations::invite, this));
  }

 private:
  using Values = HireService::Values;
  using Seekers = QList<const Resume*>;
  static constexpr int NEAR_A_COMPANY = 36, FOR_A_JOB = 4;

  bool isStranger(const Person& recruiter, const Resume& resume) {
    return resume.isNear() && !resumes_.isKnown(recruiter, resume.id);
  }

  // Returns the recommended job seekers whom the recruiter has invited, and then others near the company.
  Seekers nearTheCompany(const Person& recruiter) {
    Seekers found = invited_[recruiter.uid];
    for (const Resume& resume : resumes_.all())
      if (found.size() < NEAR_A_COMPANY && isStranger(recruiter, resume) && !found.contains(&resume))
        found.append(&resume);
    return found;
  }

  Seekers fitFor(const Person& recruiter, const QStringList& jobIds) {
    Seekers found;
    for (const QString& id : jobIds) {
      const Job* const job = jobs_.find(recruiter, id.toULongLong());
      if (!job) throw HireService::Refusal{"职位不存在"};
      const qsizetype enough = found.size() + FOR_A_JOB;
      for (const Resume& resume : resumes_.all())
        if (found.size() < enough && job->title.contains(resume.wantedJob) && isStranger(recruiter, resume) &&
            !resumes_.isInvited(recruiter, resume) && !found.contains(&resume))
          found.append(&resume);
    }
    return found;
  }

  QJsonValue list(Person& recruiter, const Values& values) {
    resumes_.introduceSeekers();
    const bool forJobs = values.contains("infoid");
    QJsonArray rows;
    for (const Resume* seeker :
         forJobs ? fitFor(recruiter, values.value("infoid").split(',')) : nearTheCompany(recruiter))
      rows.append(rowOf(recruiter, *seeker));
    return rows;
  }

  // Returns a job seeker as a row of the list. Every third one has no résumé in the row, only the wanted job, so that
  // clients get both kinds of rows.
  QJsonObject rowOf(const Person& recruiter, const Resume& resume) const {
    QJsonObject row{{"uid", qint64(resume.uid)},
                    {"name", resume.name},
                    {"distance", QString::number(150 + resume.id * 137 % 4200)},
                    {"isresume", resume.id % 3 ? 1 : 0},
                    {"ispush", resumes_.isInvited(recruiter, resume) ? "true" : "false"},
                    {"sortid", resume.updated.toMSecsSinceEpoch()}};
    if (row["isresume"] == 0) {
      row["focusjob"] = resume.wantedJob;
      return row;
    }
    const QJsonObject written = resumes_.row(recruiter, resume);
    for (const char* key : {"sex", "age", "educational", "resumeid"}) row[key] = written[key];
    row["position"] = written["business"];
    row["applyjob"] = resume.wantedJob;
    row["resumeurl"] = written["url"];
    return row;
  }

  QJsonValue invite(Person& recruiter, const Values& values) {
    if (jobs_.openOf(recruiter).isEmpty()) throw HireService::Refusal{"发布职位后才能邀请求职者"};
    const QStringList uids = values.value("to_uids").split(',');
    lastInvited_[recruiter.uid] = World::clock();
    QJsonArray rows;
    for (const Resume& resume : resumes_.all()) {
      if (!uids.contains(QString::number(resume.uid))) continue;
      if (resumes_.invite(recruiter, resume)) invited_[recruiter.uid].append(&resume);
      rows.append(QJsonObject{{"uid", qint64(resume.uid)}, {"sortid", World::clock()}});
    }
    return rows;
  }

  Resumes& resumes_;
  Jobs& jobs_;
  QMap<quint64, Seekers> invited_;  // the recommended job seekers whom each recruiter has invited
  QMap<quint64, qint64> lastInvited_;  // by recruiter: the time of the last invitation
  const qint64 started_ = World::clock();
};

const World::Member<Recommendations> recommendations;

}  // namespace
}  // namespace localserver

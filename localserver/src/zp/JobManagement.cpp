#include <QtCore/QJsonArray>

#include "localserver/line/Paging.h"
#include "localserver/web/FilledPage.h"
#include "localserver/web/WebServices.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/Jobs.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// Serves a recruiter's list of jobs, what the recruiter does with a single one, and the public page of a job.
class JobManagement {
 public:
  explicit JobManagement(World& world)
      : jobs_(world.get<Jobs>()), resumes_(world.get<Resumes>()), http_(world.get<WebServices>().http) {
    HireService& hire = world.get<HireService>();
    hire.onCommand("getjoblist", std::bind_front(&JobManagement::list, this));
    hire.onCommand("jobselecttype", [](Person&, const Values&) {
      QJsonArray rows;
      for (const auto& [id, name] :
           {std::pair(ANY, "不限"), {SHOWN, "显示中"}, {IN_REVIEW, "审核中"}, {HIDDEN, "未显示"}})
        rows.append(QJsonObject{{"selectid", id}, {"selectname", name}});
      return rows;
    });
    hire.onCommand("dooptimized", std::bind_front(&JobManagement::optimize, this));

    const auto onJob = [&](const char* command, void (*change)(Job&)) {
      hire.onCommand(command, [this, change](Person& recruiter, const Values& values) {
        change(jobNamed(recruiter, values.value("infoid")));
        return true;
      });
    };
    onJob("updateappleytime", [](Job& job) { job.applicationsSeen = World::now(); });
    onJob("cancelpromotion", [](Job& job) { job.premiumUntil = {}; });
    onJob("close", [](Job& job) { job.state = Job::CLOSED; });
    onJob("positionrecover", [](Job& job) {
      if (job.state != Job::CLOSED) throw HireService::Refusal{"该职位不能恢复"};
      job.state = Job::OPEN;
      job.refreshed = World::now();
    });

    http_.on(PAGE_PATH, [this, &people = world.get<People>()](const HttpRequest& request) {
      const Person* const recruiter = people.find(request.value("uid").toULongLong());
      const Job* const job = recruiter ? jobs_.find(*recruiter, request.value("id").toULongLong()) : nullptr;
      return job ? pageOfJob(*recruiter, *job) : HttpResponse{404, "no such job"};
    });
  }

 private:
  using Values = HireService::Values;
  static constexpr char PAGE_PATH[] = "/zhaopin/job";
  static constexpr uint PAGE_SIZE = 10;
  static constexpr int ANY = -1, HIDDEN = 0, SHOWN = 1, IN_REVIEW = 3;  // values of "jobstate"
  static constexpr int USUAL = 1, PREMIUM = 11;                         // values of "jobclass"
  static constexpr int REJECTED = 4, RETURNED = 5;                      // values of "infostate"

  Job& jobNamed(const Person& recruiter, const QString& id) {
    Job* const job = jobs_.find(recruiter, id.toULongLong());
    if (!job) throw HireService::Refusal{"该职位不存在"};
    return *job;
  }

  QJsonValue optimize(Person& recruiter, const Values& values) {
    Job& job = jobNamed(recruiter, values.value("ids"));
    if (job.state != Job::OPEN) throw HireService::Refusal{"该职位未在显示中"};
    if (values.value("type").toInt() != Job::PROMOTION)
      job.refreshed = World::now();
    else if (recruiter.recruiter["isvip"] == 1)
      job.premiumUntil = World::now().addDays(Job::PREMIUM_DAYS);
    else
      throw HireService::Refusal{"会员才能设置精品职位"};
    return true;
  }

  // Returns a page of the recruiter's jobs, the most recently refreshed first.
  QJsonValue list(Person& recruiter, const Values& values) {
    QList<Job> jobs = jobs_.of(recruiter);
    std::ranges::stable_sort(jobs, std::greater(), &Job::refreshed);
    QList<QJsonObject> found;
    for (const Job& job : jobs) {
      const QJsonObject row = rowOf(recruiter, job);
      const auto fits = [&](const char* key) {
        const int wanted = values.contains(key) ? values.value(key).toInt() : ANY;
        return wanted == ANY || row[key] == wanted;
      };
      if (fits("jobstate") && fits("jobtype") && fits("jobclass")) found.append(row);
    }
    QJsonArray rows;
    for (const QJsonObject& row : pageOf(found, values.value("p", "1").toUInt(), PAGE_SIZE)) rows.append(row);
    return rows;
  }

  QJsonObject rowOf(const Person& recruiter, const Job& job) {
    const QString page = QString("%1%2?uid=%3&id=%4").arg(http_.address(), PAGE_PATH).arg(recruiter.uid).arg(job.id);
    const auto unread = std::ranges::count_if(resumes_.filedBy(recruiter), [&](const FiledResume& one) {
      return one.job.id == job.id && !one.read && (!job.applicationsSeen.isValid() || one.time > job.applicationsSeen);
    });
    const bool isOfToday = job.refreshed.date() == World::now().date();
    return {{"jobid", qint64(job.id)},
            {"jobtitle", job.title},
            {"jobtype", int(job.fullTime)},
            {"jobclass", job.isPremium() ? PREMIUM : USUAL},
            {"jobstate", job.state == Job::OPEN           ? SHOWN
                         : job.state == Job::UNDER_REVIEW ? IN_REVIEW
                                                          : HIDDEN},
            {"infostate", job.state == Job::REJECTED   ? REJECTED
                          : job.state == Job::RETURNED ? RETURNED
                                                       : 0},
            {"looknum", job.allViews},
            {"unreadnum", int(unread)},
            {"updatetime", job.refreshed.toString(isOfToday ? "今天HH:mm" : "MM-dd")},
            {"sal", job.salary},
            {"joburl", page},
            {"murl", page}};
  }

  static HttpResponse pageOfJob(const Person& recruiter, const Job& job) {
    return filledPage("zp/job.html", {{"title", job.title},
                                      {"salary", job.salary},
                                      {"kind", job.fullTime ? "全职" : "兼职"},
                                      {"views", QString::number(job.allViews)},
                                      {"updated", job.refreshed.toString("yyyy-MM-dd")},
                                      {"company", recruiter.recruiter["companyname"].toString()},
                                      {"contact", recruiter.recruiter["contact"].toString()}});
  }

  Jobs& jobs_;
  Resumes& resumes_;
  HttpServer& http_;
};

const World::Member<JobManagement> jobManagement;

}  // namespace
}  // namespace localserver

/*
 * Answers the commands around the job form and keeps what the forms have sent. A job has two
 * halves under one id: Jobs holds its title, salary and state, and forms_ holds the form's values.
 * take() checks a form and updates both, for new and edited jobs alike, while recordOf() reads the
 * values back and adds names for their ids. A job that no form has touched gets made-up values
 * from formOf() on first use. The constructor also gives Posts its view of the open jobs.
 */
#include <QtCore/QJsonArray>

#include "localserver/Ids.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"
#include "localserver/zp/Companies.h"
#include "localserver/zp/HireService.h"
#include "localserver/zp/JobCatalog.h"
#include "localserver/zp/Jobs.h"
#include "localserver/zp/ReadyMadeJobs.h"

namespace localserver {
namespace {

// Stores what the forms for a job send, and returns it when the job is edited.
class JobPublishing {
 public:
  explicit JobPublishing(World& world)
      : jobs_(world.get<Jobs>()), companies_(world.get<Companies>()), places_(world.get<Places>()) {
    // Jobs refreshed at the same moment keep their order in Jobs, because the sort is stable. The
    // standing is overwritten at each call, so the job decides its times and visits.
    world.get<Posts>().jobsOf = [this, &known = world.get<Posts>()](const Person& recruiter) {
      QList<Job> jobs = jobs_.openOf(recruiter);
      std::ranges::stable_sort(jobs, std::greater(), &Job::refreshed);
      QList<Post> posts;
      for (const Job& job : jobs) {
        posts.append({job.id, JobCatalog::ALL_CATEGORIES, job.title});
        Standing& standing = known.standing(posts.last());
        standing.added = standing.refreshed = job.refreshed.toSecsSinceEpoch();
        standing.visits = quint32(job.views);
      }
      return posts;
    };
    HireService& hire = world.get<HireService>();
    // Goes through formOf() rather than forms_, so that jobs without stored values get them and
    // take part in the change. Closed jobs are included.
    companies_.onWelfareForAllJobs = [this](const Person& recruiter, const QString& welfareIds) {
      for (const Job& job : jobs_.of(recruiter)) formOf(recruiter, job).replace("welfareid", welfareIds);
    };
    hire.onCommand("canpublishjob", [this](Person& recruiter, const Values&) {
      return QJsonObject{{"canpublish", true}, {"jobdatas", readyMadeJobsFor(companies_.typeOf(recruiter))}};
    });
    hire.onCommand("matchjob", [](Person&, const Values& values) { return pathTo(values.value("inputbox")); });
    hire.onCommand("getlastedinfo", std::bind_front(&JobPublishing::describe, this));
    hire.onCommand("publishjob", std::bind_front(&JobPublishing::publish, this));
    hire.onCommand("modifyjob", std::bind_front(&JobPublishing::modify, this));
  }

 private:
  using Values = HireService::Values;
  using Option = JobCatalog::Option;
  // Must be a locality in Places that has a parent, because usualFormOf() uses both without
  // asking.
  static constexpr int USUAL_AREA = 1571;

  // Returns the sub-category whose name contains the job's name or is part of it. Its id is 0 if there is none.
  static Option categoryOf(const QString& name) {
    // A name like "开发工程师" is searched as "软件工程师". The first match in the catalogue's order wins.
    // Names of one character or none find nothing, since they would be part of too many category
    // names.
    const QString asked = QString(name).replace("开发", "软件");
    for (const Option& option : JobCatalog::CATEGORIES)
      if (option.parent != JobCatalog::ALL_CATEGORIES && asked.size() > 1 &&
          (asked.contains(option.name) || option.name.contains(asked)))
        return option;
    return {};
  }

  static QJsonArray pathTo(const QString& name) {
    QJsonArray path{QJsonObject{{"id", JobCatalog::ALL_CATEGORIES}, {"n", "全职招聘"}}};
    if (const Option found = categoryOf(name); found.id)
      for (const int id : {found.parent, found.id})
        path.append(QJsonObject{{"id", id}, {"n", JobCatalog::nameOf(JobCatalog::CATEGORIES, id)}});
    return path;
  }

  // Makes up the form values of a job that was not published with the form, such as one that the server has proposed
  // (ReadyMadeJobs.h). The place of work is the company's address. If there is none, it is the area that the job's
  // title names, or else USUAL_AREA.
  Values usualFormOf(const Person& recruiter, const Job& job) {
    const QString name = job.work();
    QString area = companies_.saved(recruiter, "sqid"), address = companies_.saved(recruiter, "address");
    QString longitude = companies_.saved(recruiter, "longitude"), latitude = companies_.saved(recruiter, "latitude");
    if (address.isEmpty()) {
      const Locality* place = places_.locality(USUAL_AREA);
      // Only localities without parts count. If the title contains several names, the last in the
      // list wins, as the loop goes on after a match.
      for (const Locality& one : places_.localities())
        if (job.title.contains(one.name) && places_.partsOf(one.id).isEmpty()) place = &one;
      area = QString::number(place->id);
      address = places_.locality(place->parent)->name + place->name + "路958号3楼";
      longitude = QString::number(place->longitude);
      latitude = QString::number(place->latitude);
    }
    const int category = categoryOf(name).id;
    // A salary of "3000-5000" passes 3000 to salaryFrom(); "面议" is no number and passes 0. A job
    // without a matching category counts as "服务员".
    return {{"jobname", name},
            {"salaryid", QString::number(JobCatalog::salaryFrom(job.salary.section('-', 0, 0).toInt()))},
            {"personnumber", "3"},
            {"eduid", "1"},
            {"experienceid", "3"},
            {"welfareid", companies_.saved(recruiter, "welfareid")},
            {"jobtypeid", QString::number(category ? category : categoryOf("服务员").id)},
            {"jobcontent", job.description},
            {"circleid", area},
            {"address", address},
            {"addressid", ""},
            {"lights", ""},
            {"longitude", longitude},
            {"latitude", latitude},
            {"contact", recruiter.recruiter["contact"].toString()},
            {"phone", recruiter.recruiter["phone"].toString()}};
  }

  // Values are made up once and then kept, so a later change of the company's address does not
  // reach them. The reference stays valid when other forms are added, as std::map does not move
  // its elements.
  Values& formOf(const Person& recruiter, const Job& job) {
    if (!forms_.contains(job.id)) forms_[job.id] = usualFormOf(recruiter, job);
    return forms_[job.id];
  }

  // Searches this recruiter's jobs only, so the id of another recruiter's job is refused like an
  // unknown one. Do not add jobs while using the reference: it points into the list in Jobs.
  Job& jobNamed(const Person& recruiter, const Values& values) {
    Job* const job = jobs_.find(recruiter, values.value("infoid").toULongLong());
    if (!job) throw HireService::Refusal{"该职位不存在或已被删除"};
    return *job;
  }

  // Returns the job with the given id, or the recruiter's newest job if no id is given.
  QJsonValue describe(const Person& recruiter, const Values& values) {
    if (values.contains("infoid")) return recordOf(recruiter, jobNamed(recruiter, values));
    if (jobs_.of(recruiter).isEmpty()) throw HireService::Refusal{"您还没有发布过职位"};
    return recordOf(recruiter, jobs_.of(recruiter).first());
  }

  QJsonObject recordOf(const Person& recruiter, const Job& job) {
    const Values& form = formOf(recruiter, job);
    // A value may hold several ids: "1|3" becomes two names joined by '|', and an empty value
    // stays empty.
    const auto named = [&](const JobCatalog::Options& options, const char* key) {
      QStringList names;
      for (const QString& id : form.value(key).split('|', Qt::SkipEmptyParts))
        names += JobCatalog::nameOf(options, id.toInt());
      return names.join('|');
    };
    QStringList ids, names;
    for (auto* place = places_.locality(form.value("circleid").toInt()); place;
         place = places_.locality(place->parent)) {
      ids.prepend(QString::number(place->id));
      names.prepend(place->name);
    }
    QJsonObject record{{"infoid", qint64(job.id)},
                       {"title", form.value("jobname")},
                       {"ispromotion", int(job.isPremium())},
                       {"salid", form.value("salaryid")},
                       {"salstring", named(JobCatalog::SALARIES, "salaryid")},
                       {"edu", named(JobCatalog::EDUCATIONS, "eduid")},
                       {"experience", named(JobCatalog::EXPERIENCES, "experienceid")},
                       {"jobtype", named(JobCatalog::CATEGORIES, "jobtypeid")},
                       {"welfarestring", named(JobCatalog::WELFARE, "welfareid")},
                       {"displocalids", ids.join(',')},
                       {"displocalnames", names.join(',')},
                       {"contactperson", form.value("contact")},
                       {"companyname", recruiter.recruiter["companyname"]}};
    for (const char* key : {"personnumber", "eduid", "experienceid", "jobtypeid", "welfareid", "jobcontent", "address",
                            "addressid", "longitude", "latitude", "phone", "lights"})
      record[key] = form.value(key);
    return record;
  }

  // Replaces the job's former values by those that a form has sent. Changes the job's title and salary only if the form
  // has changed them.
  void take(Job& job, Values& former, Values form) const {
    // Must come before the changes, so that a refused form leaves the job and its former values as
    // they were.
    if (!places_.locality(form.value("circleid").toInt())) throw HireService::Refusal{"请选择工作地点所在的商圈"};
    if (form.value("jobname") != former.value("jobname")) job.title = form.value("jobname");
    if (form.value("salaryid") != former.value("salaryid")) {
      const QString salary = JobCatalog::nameOf(JobCatalog::SALARIES, form.value("salaryid").toInt());
      // When the salary goes from 3000-5000 to 5000-8000, "收银员 3000-5000元" becomes "收银员
      // 5000-8000元". A salary that is no range, such as "面议", gets no "元". A title without the old
      // salary stays as it is.
      job.title.replace(std::exchange(job.salary, salary) + "元", salary.contains('-') ? salary + "元" : salary);
    }
    // Line breaks become newlines first, because the escaping of angle brackets would hit them
    // too; at the end they are the only markup left. '&' is not escaped, so a text that has been
    // through this once comes out unchanged when it is sent again.
    QString html = form.value("jobcontent").replace("<br />", "\n");
    form.replace("jobcontent", html.replace('<', "&lt;").replace('>', "&gt;").replace('\n', "<br />"));
    former = form;
  }

  QJsonValue publish(Person& recruiter, const Values& values) {
    Job job{.id = ++lastId_, .title = {}, .refreshed = World::now()};
    take(job, forms_[job.id], values);
    jobs_.of(recruiter).prepend(job);
    // The name is taken only while createqy is not 1. The next line sets it, so later forms do not
    // rename the company.
    if (recruiter.recruiter["createqy"] != 1) recruiter.recruiter["companyname"] = values.value("companyname");
    for (const char* key : {"createqy", "hasPost"}) recruiter.recruiter[key] = 1;
    return QJsonObject{{"Jobid", qint64(job.id)}};
  }

  QJsonValue modify(const Person& recruiter, const Values& values) {
    Job& job = jobNamed(recruiter, values);
    // formOf() supplies former values even for a job that was never edited. Compared with an empty
    // form, an unchanged name would count as new and cut the title "徐家汇店 收银员 3000-5000元" down to
    // "收银员".
    take(job, formOf(recruiter, job), values);
    return QJsonValue::Null;
  }

  Jobs& jobs_;
  Companies& companies_;
  const Places& places_;
  std::map<quint64, Values> forms_;  // by the job's id
  // ReadyMadeJobs starts at another place in ids::JOBS, so that jobs published in the two ways do
  // not share ids.
  quint64 lastId_ = ids::JOBS[600'000];
};

const World::Member<JobPublishing> jobPublishing;

}  // namespace
}  // namespace localserver

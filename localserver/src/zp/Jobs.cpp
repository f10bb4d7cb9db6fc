#include "localserver/zp/Jobs.h"

#include <QtCore/QRegularExpression>

#include "localserver/Demo.h"
#include "localserver/zp/JobCatalog.h"

namespace localserver {
namespace {

constexpr const char* FURTHER_JOBS[] = {
    "徐家汇店 收银员 3000-5000元",
    "五角场店 传菜员 3000-5000元 包吃住",
    "静安寺旗舰店 储备店长 8000-12000元 带薪培训 五险一金 年底双薪",
    "中央厨房 面点师 5000-8000元",
    "苏州观前街店 洗碗工 3000-5000元",
    "总部 采购专员 5000-8000元",
    "张江店 周末兼职服务员 25元/小时",
    "中央厨房 冷链配送司机 5000-8000元",
    "南京东路店 迎宾 5000-8000元",
};
constexpr struct {
  const char* title;
  Job::State state;
} JOBS_NOT_SHOWN[] = {
    {"大宁店 凉菜师傅 5000-8000元", Job::UNDER_REVIEW}, {"总部 新媒体运营 8000-12000元", Job::RETURNED},
    {"高薪急聘 夜班店员 日结", Job::REJECTED},          {"中山公园店 保洁 3000-5000元", Job::CLOSED},
    {"世纪大道店 暑期兼职收银 22元/小时", Job::CLOSED}, {"中央厨房 仓库管理员 5000-8000元", Job::CLOSED},
    {"总部 人事专员 5000-8000元 双休", Job::CLOSED},    {"七宝店 切配 5000-8000元 包吃住", Job::CLOSED},
    {"莘庄店 前厅经理 8000-12000元", Job::CLOSED},      {"总部 出纳 5000-8000元", Job::CLOSED},
    {"金桥店 午市兼职送餐员 28元/小时", Job::CLOSED},   {"古北店 甜品师 5000-8000元", Job::CLOSED},
    {"打浦桥店 打荷 3000-5000元", Job::CLOSED},
};

// Fills in what the job's title tells: the salary, and whether it is full-time. Also makes up the number of views.
Job described(Job job, int place) {
  static const QRegularExpression monthly("(\\d+)-\\d+元");
  if (const auto salary = monthly.match(job.title); salary.hasMatch())
    job.salary = JobCatalog::nameOf(JobCatalog::SALARIES, JobCatalog::salaryFrom(salary.captured(1).toInt()));
  job.fullTime = !job.title.contains("兼职");
  job.allViews = job.state == Job::OPEN || job.state == Job::CLOSED ? 46 + place * 137 % 900 : 0;
  return job;
}

// Returns an initial job: every third is newly refreshed, every fourth is premium, and half of the premium ones end
// soon.
Job startingJob(quint64 id, const QString& title, int place, const QDateTime& now) {
  Job job{id, title, 3 + place * 7 % 20, place % 3 == 2 ? now : now.addDays(-2 - place)};
  if (place % 4 == 1) job.premiumUntil = now.addDays(place % 8 == 1 ? 2 : 12);
  return described(job, place);
}

}  // namespace

QList<Job>& Jobs::of(const Person& recruiter) {
  const auto [place, isNew] = jobs_.try_emplace(recruiter.uid);
  QList<Job>& jobs = place->second;
  if (!isNew || recruiter.recruiter.isEmpty() || recruiter.posts.isEmpty()) return jobs;
  // Use one time for all jobs: lists are sorted by it, and tiny differences would change the order from run to run.
  const QDateTime now = World::now();
  for (const Post& post : recruiter.posts) jobs.append(startingJob(post.id, post.text, int(jobs.size()), now));
  quint64 id = demo::FURTHER_JOBS.first;
  for (const char* title : FURTHER_JOBS) jobs.append(startingJob(id++, title, int(jobs.size()), now));
  QDateTime refreshed = now.addDays(-1);
  for (const auto& [title, state] : JOBS_NOT_SHOWN) {
    jobs.append(described({.id = id++, .title = title, .refreshed = refreshed, .state = state}, int(jobs.size())));
    refreshed = refreshed.addDays(-2);
  }
  return jobs;
}

QList<Job> Jobs::openOf(const Person& recruiter) {
  QList<Job> jobs = of(recruiter);
  jobs.removeIf([](const Job& job) { return job.state != Job::OPEN; });
  return jobs;
}

Job* Jobs::find(const Person& recruiter, quint64 id) {
  QList<Job>& jobs = of(recruiter);
  const auto found = std::ranges::find(jobs, id, &Job::id);
  return found == jobs.end() ? nullptr : &*found;
}

}  // namespace localserver

#include "localserver/zp/Jobs.h"

namespace localserver {
namespace {

constexpr quint64 FIRST_FURTHER_JOB = 15900000251;
constexpr const char* FURTHER_JOBS[] = {
    "徐家汇店 收银员 4800-5800元",
    "五角场店 传菜员 4500-5500元 包吃住",
    "静安寺旗舰店 储备店长 8000-11000元 带薪培训 五险一金 年底双薪",
    "中央厨房 面点师 7000-9000元",
    "虹桥天地店 洗碗工 4200-4800元",
    "总部 采购专员 7000-9000元",
    "张江店 周末兼职服务员 25元/小时",
    "中央厨房 冷链配送司机 7500-9000元",
    "南京东路店 迎宾 5000-6000元",
};

// They stand differently: every third is fresh, and every fourth a premium job, of which half end soon.
Job startingJob(quint64 id, const QString& title, int place) {
  const QDateTime now = QDateTime::currentDateTime();
  Job job{id, title, 3 + place * 7 % 20, place % 3, place % 3 == 2 ? now : now.addDays(-2 - place)};
  if (place % 4 == 1) job.premiumUntil = now.addDays(place % 8 == 1 ? 2 : 12);
  return job;
}

}  // namespace

QList<Job>& Jobs::of(const Person& recruiter) {
  const auto [place, isNew] = jobs_.try_emplace(recruiter.uid);
  QList<Job>& jobs = place->second;
  if (!isNew || recruiter.recruiter.isEmpty() || recruiter.posts.isEmpty()) return jobs;
  for (const Post& post : recruiter.posts) jobs.append(startingJob(post.id, post.text, int(jobs.size())));
  quint64 id = FIRST_FURTHER_JOB;
  for (const char* title : FURTHER_JOBS) jobs.append(startingJob(id++, title, int(jobs.size())));
  return jobs;
}

Job* Jobs::find(const Person& recruiter, quint64 id) {
  QList<Job>& jobs = of(recruiter);
  const auto found = std::ranges::find(jobs, id, &Job::id);
  return found == jobs.end() ? nullptr : &*found;
}

}  // namespace localserver

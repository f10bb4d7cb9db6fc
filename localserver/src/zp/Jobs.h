#pragma once

#include <QtCore/QDateTime>

#include "localserver/people/People.h"

namespace localserver {

struct Job {
  enum State { OPEN, UNDER_REVIEW, CLOSED, REJECTED, RETURNED };
  // The ways to get a job seen more often. All but the first are only for VIPs.
  enum Optimization { NORMAL_REFRESH, REFRESH, PROMOTION, DELAY_PROMOTION };
  static constexpr int PREMIUM_DAYS = 15;

  quint64 id = 0;
  QString title;
  int views = 0;  // number of views yesterday
  QDateTime refreshed = {};
  QDateTime premiumUntil = {};  // invalid: never premium, or this was cancelled
  State state = OPEN;
  bool fullTime = true;
  QString salary = "面议";
  int allViews = 0;
  QDateTime applicationsSeen = {};  // when the recruiter last looked at the applications; invalid if never
  // HTML. It is used until a form has sent another description.
  QString description = "<p>身体健康，做事踏实，持有健康证。</p><p>每周休息一天，入职后带薪培训。</p>";

  // Returns the kind of work. The title may name a shop before it.
  QString work() const { return title.contains(' ') ? title.section(' ', 1, 1) : title; }
  bool isPremium() const { return premiumUntil.isValid() && premiumUntil > World::now(); }
};

// The jobs that recruiters offer. If the demo's data have posts for a recruiter (Person::posts), the recruiter starts
// with these as jobs, and with more jobs of the same trade. Any other recruiter starts with none.
class Jobs {
 public:
  QList<Job>& of(const Person& recruiter);
  // Returns the jobs that job seekers see, the last published first. Refreshing a job does not move it.
  QList<Job> openOf(const Person& recruiter);
  // Returns null if the recruiter has no job with this id.
  Job* find(const Person& recruiter, quint64 id);

 private:
  std::map<quint64, QList<Job>> jobs_;
};

}  // namespace localserver

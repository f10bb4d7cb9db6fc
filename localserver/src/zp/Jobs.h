#pragma once

#include <QtCore/QDateTime>

#include "localserver/people/People.h"

namespace localserver {

struct Job {
  enum State { OPEN, UNDER_REVIEW, CLOSED, REJECTED, RETURNED };
  // What can be done for it. All but the first are for a VIP.
  enum Optimization { NORMAL_REFRESH, REFRESH, PROMOTION, DELAY_PROMOTION };
  static constexpr int PREMIUM_DAYS = 15;

  quint64 id = 0;
  QString title;
  int views = 0;  // yesterday
  QDateTime refreshed = {};
  QDateTime premiumUntil = {};  // invalid: it never was a premium job
  State state = OPEN;
  bool fullTime = true;
  QString salary = "面议";
  int allViews = 0;
  QDateTime applicationsSeen = {};  // invalid: never
  // Markup, until a form has sent another.
  QString description = "<p>身体健康，做事踏实，持有健康证。</p><p>每周休息一天，入职后带薪培训。</p>";

  // Its title may name a shop before the work.
  QString work() const { return title.contains(' ') ? title.section(' ', 1, 1) : title; }
  bool isPremium() const { return premiumUntil.isValid() && premiumUntil > World::now(); }
};

// The jobs that recruiters offer. One who has posts starts with those, and with more of the same trade.
class Jobs {
 public:
  QList<Job>& of(const Person& recruiter);
  // Those that job seekers see, the newest first.
  QList<Job> openOf(const Person& recruiter);
  // Null when he has none with that id.
  Job* find(const Person& recruiter, quint64 id);

 private:
  std::map<quint64, QList<Job>> jobs_;
};

}  // namespace localserver

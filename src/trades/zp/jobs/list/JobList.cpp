/*
 * Turns a job from the server into a record and derives from it what the recruiter can do. parse()
 * copies the values, standing() condenses jobstate and infostate into one state, and actions()
 * combines this state with jobclass, jobtype and isVip. parse() does not set isVip, so PROMOTE is
 * offered only after other code has set it.
 */
#include "zp/jobs/list/JobList.h"

#include "model/ZPUserInfo.h"

namespace velmora {

JobPointer ZPJobDataVo::parse(const Json& item) {
  const auto job = std::make_shared<ZPJobDataVo>();
  job->jobid = item["jobid"].text();
  job->jobtitle = item["jobtitle"].text();
  job->salary = item["sal"].text();
  job->updatetime = item["updatetime"].text();
  job->joburl = item["joburl"].text();
  job->murl = item["murl"].text();
  job->jobstate = item["jobstate"].toInt();
  job->infostate = item["infostate"].toInt();
  job->jobclass = item["jobclass"].toInt();
  job->jobtype = item["jobtype"].toInt();
  job->looknum = item["looknum"].toInt();
  job->unreadnum = item["unreadnum"].toInt();
  return job;
}

ZPJobDataVo::Standing ZPJobDataVo::standing() const {
  constexpr int NOT_ACTIVE = 0, IN_REVIEW = 3, FAILED_REVIEW = 4, SENT_BACK = 5;
  // infostate counts only while jobstate is 0: then 4 gives REJECTED, 5 gives RETURNED and the
  // rest CLOSED. A jobstate of 3 is UNDER_REVIEW, and all other values, even unknown ones, are
  // OPEN.
  if (jobstate != NOT_ACTIVE) return jobstate == IN_REVIEW ? UNDER_REVIEW : OPEN;
  return infostate == FAILED_REVIEW ? REJECTED : infostate == SENT_BACK ? RETURNED : CLOSED;
}

QList<JobAction> ZPJobDataVo::actions() const {
  using enum JobAction;
  const Standing now = standing();
  const bool isOpen = now == OPEN, isPremium = jobclass == PREMIUM;
  // The order of this table is the order in the menu. An open premium job gets DEMOTE in place of
  // CLOSE, so it has to be demoted before it can be closed here.
  const std::pair<JobAction, bool> offers[] = {
      {RESUMES, true},
      {LOOK, now != REJECTED},
      {REFRESH, isOpen},
      {PROMOTE, isOpen && !isPremium && isVip},
      {DEMOTE, isOpen && isPremium},
      {CLOSE, (isOpen && !isPremium) || now == UNDER_REVIEW},
      {RECOVER, now == CLOSED},
      {EDIT, (isOpen || now == RETURNED) && jobtype == ZPUserJobType::FULLTIME_JOB},
      {SHARE, true},
  };
  QList<JobAction> offered;
  for (const auto& [action, isOffered] : offers)
    if (isOffered) offered.append(action);
  return offered;
}

}  // namespace velmora

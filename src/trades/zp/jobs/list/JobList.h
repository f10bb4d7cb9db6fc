#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "utils/Json.h"
#include "zp/jobs/JobRecords.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

// What the menu of a job's row may offer.
enum class JobAction { RESUMES, LOOK, REFRESH, PROMOTE, DEMOTE, CLOSE, RECOVER, EDIT, SHARE };

// A job in the recruiter's list.
struct ZPJobDataVo : PullDropListDataItem {
  enum Standing { OPEN, UNDER_REVIEW, CLOSED, REJECTED, RETURNED };
  static constexpr int ACTIVE = 1;               // a jobstate
  static constexpr int USUAL = 1, PREMIUM = 11;  // the values of jobclass

  static std::shared_ptr<ZPJobDataVo> parse(const Json& item);

  QString jobid, jobtitle, salary, updatetime;
  QString joburl, murl;  // of its page, and of the one to share
  int jobstate = -1, infostate = -1, jobclass = -1;
  int jobtype = -1;  // a ZPUserJobType
  int looknum = 0, unreadnum = 0;

  bool isVip = false;       // the recruiter is
  bool firstShare = false;  // he has never shared a job
  bool isShowMenu = false;

  Standing standing() const;
  QList<JobAction> actions() const;
};

using JobPointer = std::shared_ptr<ZPJobDataVo>;

// One that was never chosen is not sent.
struct JobFilter {
  static constexpr int ANY = -1;

  std::optional<int> jobstate, jobtype, jobclass;

  // It keeps no job out.
  bool isOpen() const {
    return std::ranges::all_of(std::initializer_list{jobstate, jobtype, jobclass},
                               [](const std::optional<int>& value) { return value.value_or(ANY) == ANY; });
  }
};

// One of his jobs, to which something is done.
struct JobRef {
  QString id, title;

  bool operator==(const JobRef& other) const { return id == other.id; }
};

namespace ZPJobEvent {
inline constexpr int JOB_LIST_TIMEOUT_MS = 50'000;

inline constexpr PageRequest<ZPJobDataVo, JobFilter> LOAD_JOB_LIST_DATA{"loadJobListData", JOB_LIST_TIMEOUT_MS};
inline constexpr PageRequest<ZPJobDataVo, JobFilter> JOB_LIST_LOAD_MORE{"jobListLoadMore", JOB_LIST_TIMEOUT_MS};
// The states that the list can be filtered by.
inline constexpr ReadRequest<Nothing, ResumeOptions> LOAD_JOB_TYPE_TAB{"loadJobTypeTab", JOB_LIST_TIMEOUT_MS};

inline constexpr Change<JobRef> UPDATE_JOB_ITEM{"updateJobItem", "刷新", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> SET_JOB_JING_PIN{"setJobJingPin", "设置精品", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> DELETE_JOB_JING_PIN{"deleteJobJingPin", "下架", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> CLOSE_JOB_ITEM{"closeJobItem", "关闭", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> OPEN_JOB_ITEM{"openJobItem", "恢复", JOB_LIST_TIMEOUT_MS};
// A job is in another state, or was published or edited. Who looks at his jobs keeps his place and his filter.
inline constexpr Event<> JOB_CHANGED{"job_changed"};

// These open the job's résumés, and the share panel.
inline constexpr Request<JobPointer> CANDIDATES_RESUME{"candidatesResume"};
inline constexpr Request<JobPointer> ZP_SHARE{"zp_share"};
// The job of that id, for its form.
inline constexpr Request<QString, ZPPublishJobVO> MODIFY_JOB{"modify_job"};
// With the address of the job's page.
inline constexpr Event<QString> LOOK_JOB_PAGE{"lookJobPage"};
}  // namespace ZPJobEvent

}  // namespace velmora

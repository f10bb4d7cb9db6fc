#pragma once

#include "model/PullDropListDataItem.h"
#include "screens/Page.h"
#include "utils/Json.h"
#include "zp/jobs/JobRecords.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

// The entries that the menu of a job's row can have.
enum class JobAction { RESUMES, LOOK, REFRESH, PROMOTE, DEMOTE, CLOSE, RECOVER, EDIT, SHARE };

// A job in the recruiter's list.
struct ZPJobDataVo : PullDropListDataItem {
  enum Standing { OPEN, UNDER_REVIEW, CLOSED, REJECTED, RETURNED };
  static constexpr int ACTIVE = 1;               // the jobstate of an open job
  static constexpr int USUAL = 1, PREMIUM = 11;  // the values of jobclass

  static std::shared_ptr<ZPJobDataVo> parse(const Json& item);

  QString jobid, jobtitle, salary, updatetime;
  QString joburl, murl;  // addresses of the job's page and of the page to share
  int jobstate = -1, infostate = -1, jobclass = -1;
  int jobtype = -1;  // a ZPUserJobType
  int looknum = 0, unreadnum = 0;

  bool isVip = false;       // whether the recruiter is a VIP
  bool firstShare = false;  // the recruiter has never tapped "分享" (share) for a job
  bool isShowMenu = false;

  Standing standing() const;
  QList<JobAction> actions() const;
};

using JobPointer = std::shared_ptr<ZPJobDataVo>;

// The filter of the job list. A value that was never chosen is not sent to the server.
struct JobFilter {
  static constexpr int ANY = -1;

  std::optional<int> jobstate, jobtype, jobclass;

  // Whether the filter lets all jobs through.
  bool isOpen() const {
    return std::ranges::all_of(std::initializer_list{jobstate, jobtype, jobclass},
                               [](const std::optional<int>& value) { return value.value_or(ANY) == ANY; });
  }
};

// Identifies the job to which a change is applied.
struct JobRef {
  QString id, title;

  bool operator==(const JobRef& other) const { return id == other.id; }
};

namespace ZPJobEvent {
inline constexpr int JOB_LIST_TIMEOUT_MS = 50'000;

inline constexpr PageRequest<ZPJobDataVo, JobFilter> LOAD_JOB_LIST_DATA{"loadJobListData", JOB_LIST_TIMEOUT_MS};
inline constexpr PageRequest<ZPJobDataVo, JobFilter> JOB_LIST_LOAD_MORE{"jobListLoadMore", JOB_LIST_TIMEOUT_MS};
// Answers with the job states that the list can be filtered by.
inline constexpr ReadRequest<Nothing, ResumeOptions> LOAD_JOB_TYPE_TAB{"loadJobTypeTab", JOB_LIST_TIMEOUT_MS};

inline constexpr Change<JobRef> UPDATE_JOB_ITEM{"updateJobItem", "刷新", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> SET_JOB_JING_PIN{"setJobJingPin", "设置精品", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> DELETE_JOB_JING_PIN{"deleteJobJingPin", "下架", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> CLOSE_JOB_ITEM{"closeJobItem", "关闭", JOB_LIST_TIMEOUT_MS};
inline constexpr Change<JobRef> OPEN_JOB_ITEM{"openJobItem", "恢复", JOB_LIST_TIMEOUT_MS};
// Sent when a job is new, edited or in another state. The job list is read anew, but keeps its position and filter.
inline constexpr Event<> JOB_CHANGED{"job_changed"};

// The first opens the résumés for a job, the second the panel to share it.
inline constexpr Request<JobPointer> CANDIDATES_RESUME{"candidatesResume"};
inline constexpr Request<JobPointer> ZP_SHARE{"zp_share"};
// Fetches a published job for the form that edits it. Carries the job's id.
inline constexpr Request<QString, ZPPublishJobVO> MODIFY_JOB{"modify_job"};
// Opens a job's page. Carries the page's address.
inline constexpr Event<QString> LOOK_JOB_PAGE{"lookJobPage"};
}  // namespace ZPJobEvent

}  // namespace velmora

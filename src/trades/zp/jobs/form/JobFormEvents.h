#pragma once

#include "services/changes/Edited.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/templet/PublishManager.h"

namespace velmora {

// Which category would suit a job of this name?
struct JobTypeQuery {
  QString jobName, cityId;

  bool operator==(const JobTypeQuery&) const = default;
};

// A new job, with what his next one would have started from when it was sent.
struct NewJob {
  ZPPublishJobVO job;
  std::optional<ZPPublishJobVO> former = {};
  QString form = {};  // on which it was written: a corrected job is no other one

  // The same work at the same place is one job, whatever he corrects in it.
  QString key() const { return job.jobname + '|' + job.address; }
  bool operator==(const NewJob& other) const { return job == other.job; }
};

namespace ZPJobEvent {
inline constexpr ReadRequest<JobTemplet, FormTemplate> GET_TEMPLET{"get_job_templet"};
inline constexpr ReadRequest<Nothing, ZPPublishJobVO> GET_PUBLISH_JOB_DATA{"get_publish_job_data"};
// Answers with a category and its sub-category, if all goes well.
inline constexpr ReadRequest<JobTypeQuery, JobOptions> GET_PUBLISH_JOBTYLE_DATA{"get_publish_jobtype_data"};
// Answers the id of the new job.
inline constexpr Change<NewJob, QString> POST_PUBLISH_JOB_DATA{"post_publish_job_data", "发布"};
inline constexpr Change<Edited<ZPPublishJobVO>> EDIT_PUBLISH_JOB_DATA{"edit_publish_job_data", "修改"};
}  // namespace ZPJobEvent

}  // namespace velmora

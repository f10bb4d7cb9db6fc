#pragma once

#include "services/changes/Edited.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/templet/PublishManager.h"

namespace velmora {

// A query for the category that suits a job with this name.
struct JobTypeQuery {
  QString jobName, cityId;

  bool operator==(const JobTypeQuery&) const = default;
};

// A new job to publish. When the server has accepted it, the stored draft is deleted, unless the recruiter has saved
// another one since. To find that out, `former` is what ZPLastInfoManager::lastData() returns when the job is sent.
struct NewJob {
  ZPPublishJobVO job;
  std::optional<ZPPublishJobVO> former = {};
  // Id of the form that sends the job, by which the form recognises the answer. The id also shows that a corrected
  // version comes from the same form. If the first version got no answer, the recruiter is asked before the corrected
  // one is sent: the job could be published twice.
  QString form = {};

  // Returns the job's name and address. If the recruiter publishes another job with the same two, Changes asks first,
  // because it may be the same job.
  QString key() const { return job.jobname + '|' + job.address; }
  bool operator==(const NewJob& other) const { return job == other.job; }
};

namespace ZPJobEvent {
inline constexpr ReadRequest<JobTemplet, FormTemplate> GET_TEMPLET{"get_job_templet"};
inline constexpr ReadRequest<Nothing, ZPPublishJobVO> GET_PUBLISH_JOB_DATA{"get_publish_job_data"};
// Finds a category for a job by its name. Answers with a list of two options: the category and its sub-category. The
// list lacks the second or both if the server finds nothing that suits the job.
inline constexpr ReadRequest<JobTypeQuery, JobOptions> GET_PUBLISH_JOBTYLE_DATA{"get_publish_jobtype_data"};
// Publishes a new job. Answers with its id.
inline constexpr Change<NewJob, QString> POST_PUBLISH_JOB_DATA{"post_publish_job_data", "发布"};
inline constexpr Change<Edited<ZPPublishJobVO>> EDIT_PUBLISH_JOB_DATA{"edit_publish_job_data", "修改"};
}  // namespace ZPJobEvent

}  // namespace velmora

#pragma once

#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/templet/PublishManager.h"

namespace velmora {

// Which category would suit a job of this name?
struct JobTypeQuery {
  QString jobName, cityId;
};

namespace ZPJobEvent {
inline constexpr int WAITING_MS = 15'000;  // a form, for a job that it has sent

inline constexpr ReadRequest<JobTemplet, FormTemplate> GET_TEMPLET{"get_job_templet", PublishManager::DEADLINE_MS};
inline constexpr ReadRequest<Nothing, ZPPublishJobVO> GET_PUBLISH_JOB_DATA{"get_publish_job_data"};
// Answers with a category and its sub-category, if all goes well.
inline constexpr ReadRequest<JobTypeQuery, JobOptions> GET_PUBLISH_JOBTYLE_DATA{"get_publish_jobtype_data"};
// Fails when the job is on its way already, and when the server is slow. What the server says is broadcast, with the
// id of the new job, since the form may have given up by then, or be gone.
inline constexpr Request<ZPPublishJobVO> POST_PUBLISH_JOB_DATA{"post_publish_job_data", WAITING_MS};
inline constexpr Event<ZPPublishJobVO, Outcome<QString>> PUBLISH_JOB_SETTLED{"publish_job_settled"};
inline constexpr Request<ZPPublishJobVO> EDIT_PUBLISH_JOB_DATA{"edit_publish_job_data", WAITING_MS};
}  // namespace ZPJobEvent

}  // namespace velmora

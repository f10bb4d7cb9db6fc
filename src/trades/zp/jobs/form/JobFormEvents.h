#pragma once

#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/templet/PublishManager.h"

namespace velmora {

// Which category would suit a job of this name?
struct JobTypeQuery {
  QString jobName, cityId;
};

namespace ZPJobEvent {
// A form waits longer than its call, so that it never reports a failure while the job may yet be taken.
inline constexpr int SENDING_MS = 15'000, WAITING_MS = 20'000;

inline constexpr ReadRequest<JobTemplet, FormTemplate> GET_TEMPLET{"get_job_templet", PublishManager::DEADLINE_MS};
inline constexpr ReadRequest<Nothing, ZPPublishJobVO> GET_PUBLISH_JOB_DATA{"get_publish_job_data"};
// Answers with a category and its sub-category, if all goes well.
inline constexpr ReadRequest<JobTypeQuery, JobOptions> GET_PUBLISH_JOBTYLE_DATA{"get_publish_jobtype_data"};
inline constexpr Request<ZPPublishJobVO> SAVE_PUBLISH_DRAFTS_EVENT{"save_publish_drafts_event"};
// Answers with the id of the new job.
inline constexpr Request<ZPPublishJobVO, QString> POST_PUBLISH_JOB_DATA{"post_publish_job_data", WAITING_MS};
inline constexpr Request<ZPPublishJobVO> EDIT_PUBLISH_JOB_DATA{"edit_publish_job_data", WAITING_MS};
}  // namespace ZPJobEvent

}  // namespace velmora

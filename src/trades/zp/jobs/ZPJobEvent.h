#pragma once

#include <functional>

#include "mvc/Request.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Where the recruiter began to publish a job. It decides where "back" leads from ZPJobPublishSucessView.
namespace PublishOrigin {
enum : int {
  DESK = 0,      // back to the screen that was open before the job form
  JOB_LIST = 1,  // back to the job list, which is loaded anew
  BATCH = 10,    // for several jobs at once: back to the main screen
};
}

// Callbacks of the pickers, called at most once. If the recruiter goes back, some pickers pass on what is chosen so
// far, and others call nothing. Pass the callbacks through bound(), because the screen that has opened the picker may
// be closed by then.
using OnJobOptions = std::function<void(const JobOptions&)>;
using OnWorkArea = std::function<void(const ZPWorkAreaVo&)>;

// Events between the features that deal with jobs.
namespace ZPJobEvent {
// Open a picker for one option or, with GET_PUBLISH_MULTIPLE_LIST_DATA, for any number of benefits. Both carry the
// current choice. For the type JOB_TYPE, the callback receives two options: a category and its sub-category.
inline constexpr Event<ZPPublishItemSelectedVO, OnJobOptions> SHOW_PUBLISH_LIST_VIEW{"show_publish_list_view"};
inline constexpr Event<ZPPublishItemSelectedVO, OnJobOptions> GET_PUBLISH_MULTIPLE_LIST_DATA{
    "get_publish_multiple_list_data"};
// Opens the screen to choose a place on a map. The last argument replaces the screen's usual title.
inline constexpr Event<ZPWorkAreaVo, OnWorkArea, std::optional<QString>> SHOW_WORK_AREA_VIEW{"show_work_area_view"};

// Opens the form for a published job. Carries the job that ZPLastInfoManager::getModifyInfo() has fetched.
inline constexpr Event<ZPPublishJobVO> SHOW_PUBLISH_EDIT_VIEW_EVENT{"show_publish_edit_view_event"};
// Opens the screen that says that a job is published. Carries the PublishOrigin. The sender closes its own screen.
inline constexpr Event<int> SHOW_JOBPUBLISH_SUCESS_VIEW{"show_jobpublish_sucess_view"};
// Sent when the recruiter returns to the job list from the screen that says that a job is published. The list then
// removes its filter, and opens the menu of the first job, which is the new one.
inline constexpr Event<> UPDATA_PUBLISH_LIST_DATA{"updata_publish_list_data"};
}  // namespace ZPJobEvent

}  // namespace velmora

#pragma once

#include <functional>

#include "mvc/Request.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Where the publishing of a job began, which tells where the way back from its success leads.
namespace PublishOrigin {
enum : int {
  DESK = 0,      // to the screen below
  JOB_LIST = 1,  // the same, and the list is loaded anew
  BATCH = 10,    // to the main screen
};
}

// A picker answers the screen that opened it and no other, once, and not at all when it is left without a choice. That
// screen gives a function that is bound() to it.
using OnJobOptions = std::function<void(const JobOptions&)>;
using OnWorkArea = std::function<void(const ZPWorkAreaVo&)>;

// What the features around a job tell each other.
namespace ZPJobEvent {
// The pickers, with what is chosen now. That of the categories answers with the category and its sub-category.
inline constexpr Event<ZPPublishItemSelectedVO, OnJobOptions> SHOW_PUBLISH_LIST_VIEW{"show_publish_list_view"};
inline constexpr Event<ZPPublishItemSelectedVO, OnJobOptions> GET_PUBLISH_MULTIPLE_LIST_DATA{
    "get_publish_multiple_list_data"};
// The last argument is a title in place of the usual one.
inline constexpr Event<ZPWorkAreaVo, OnWorkArea, std::optional<QString>> SHOW_WORK_AREA_VIEW{"show_work_area_view"};

// With the job that ZPLastInfoManager::getModifyInfo() has fetched.
inline constexpr Event<ZPPublishJobVO> SHOW_PUBLISH_EDIT_VIEW_EVENT{"show_publish_edit_view_event"};
// The screen that has published sends its PublishOrigin, and closes itself.
inline constexpr Event<int> SHOW_JOBPUBLISH_SUCESS_VIEW{"show_jobpublish_sucess_view"};
// He comes back from a job that is new: the job list begins anew, with that.
inline constexpr Event<> UPDATA_PUBLISH_LIST_DATA{"updata_publish_list_data"};
}  // namespace ZPJobEvent

}  // namespace velmora

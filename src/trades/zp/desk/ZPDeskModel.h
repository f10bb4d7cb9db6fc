#pragma once

#include "zp/optimize/ZPOptimizeModel.h"

namespace velmora {

// The taps on the desk.
namespace ZPDeskEvent {
// Looks for jobs that the server can improve; the second improves those that were found.
inline constexpr Request<> CHECK_OPTIMIZE_CLICK_EVENT{"zpdesk_check_optimize_click_event"};
inline constexpr Request<> WIN_OPTIMIZE_CLICK_EVENT{"zpdesk_win_optimize_click_event"};
inline constexpr Request<> MANUAL_OPTIMIZE_CLICK_EVENT{"zpdesk_manual_optimize_click_event"};
inline constexpr Request<> JOB_MANAGER_CLICK_EVENT_WORKBENCH{"zpdesk_job_manager_click_event_workbench"};
inline constexpr Request<> JOBSEEKER_MANAGER_CLICK_EVENT{"zpdesk_jobseeker_manager_click_event"};
inline constexpr Request<> SHOW_RESUME_SEARCH_VIEW_EVENT{"show_resume_search_view_event"};
}  // namespace ZPDeskEvent

// Where the recruiter's desk leads, and whether a new recruiter is led to his first jobs.
class ZPDeskModel : public AbstractHandleModel {
 public:
  ZPDeskModel();

  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPOptimizeModel> zpOptimizeModel;

  // For a recruiter without a job and without a company, until he has seen it.
  void showGuide();
  void markGuideShown();
};

}  // namespace velmora

#pragma once

#include "zp/optimize/ZPOptimizeModel.h"

namespace velmora {

// Requests that the recruiter's desk sends when one of its buttons is tapped.
namespace ZPDeskEvent {
// The first looks for jobs to optimise, the second optimises those found, the third lets the recruiter choose some.
inline constexpr Request<> CHECK_OPTIMIZE_CLICK_EVENT{"zpdesk_check_optimize_click_event"};
inline constexpr Request<> WIN_OPTIMIZE_CLICK_EVENT{"zpdesk_win_optimize_click_event"};
inline constexpr Request<> MANUAL_OPTIMIZE_CLICK_EVENT{"zpdesk_manual_optimize_click_event"};
inline constexpr Request<> JOB_MANAGER_CLICK_EVENT_WORKBENCH{"zpdesk_job_manager_click_event_workbench"};
inline constexpr Request<> JOBSEEKER_MANAGER_CLICK_EVENT{"zpdesk_jobseeker_manager_click_event"};
inline constexpr Request<> SHOW_RESUME_SEARCH_VIEW_EVENT{"show_resume_search_view_event"};
}  // namespace ZPDeskEvent

// Handles the buttons of the recruiter's desk, which open other screens or optimise the jobs. Also opens the guide for
// new recruiters.
class ZPDeskModel : public AbstractHandleModel {
 public:
  ZPDeskModel();

  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPOptimizeModel> zpOptimizeModel;

  // Opens the guide, unless the recruiter has published a job, has a company or has seen the guide.
  void showGuide();
  void markGuideShown();
};

}  // namespace velmora

#pragma once

#include <QtCore/QList>

#include "events/Reports.h"
#include "mvc/Request.h"

namespace velmora {

// The optimisation of a recruiter's jobs, so that more job seekers see them. A check finds the jobs that would gain
// from it. A run then optimises them: it refreshes them, makes them premium jobs or keeps them premium for longer.

struct ZPJobVO {
  QString zpJobId;
  QString zpJobTitle;
  bool checked = true;  // whether the next run includes the job

  bool operator==(const ZPJobVO&) const = default;
};

// Jobs by the kind of optimisation: to refresh them, to make them premium jobs, or to keep them premium for longer.
struct ZPOptimizeDataVO {
  QList<ZPJobVO> refreshJobDataVO, promotionJobDataVO, delayPromotionJobDataVO;

  bool isEmpty() const { return *this == ZPOptimizeDataVO(); }
  bool operator==(const ZPOptimizeDataVO&) const = default;
};

// Jobs to optimise in the same way. The type is a ZPOptimizedItemsType.
struct OptimizeOrder {
  int type = 0;
  QList<ZPJobVO> jobs;

  bool operator==(const OptimizeOrder&) const = default;
};
// Answers with the jobs that the server has in fact optimised, in the server's order.
inline constexpr Change<OptimizeOrder, QList<ZPJobVO>> OPTIMIZE_JOBS{"optimize_jobs", "优化"};

// The server's numbers for the kinds of optimisation. A recruiter who is no VIP has only the first, a VIP the others.
namespace ZPOptimizedItemsType {
enum : int { NormalRefresh = 0, Refresh = 1, Promotion = 2, DealyPromotion = 3 };
}

struct OptimizeKind {
  int type;
  QList<ZPJobVO> ZPOptimizeDataVO::*jobs;
  const char* name;
  const char* reason;  // tells the recruiter why these jobs should be optimised; %1 is their number
  const char* showAllReport;
};

// The kinds of optimisation, in the order in which checks, runs and screens go through them.
inline constexpr OptimizeKind OPTIMIZE_KINDS[] = {
    {ZPOptimizedItemsType::Refresh, &ZPOptimizeDataVO::refreshJobDataVO, "刷新职位",
     "您最近很关心以下%1个职位的应聘简历，但未刷新相应职位", ReportLogData::CUSTOMIZATION_ALL_REFRESH},
    {ZPOptimizedItemsType::Promotion, &ZPOptimizeDataVO::promotionJobDataVO, "设置精品",
     "以下%1个职位浏览较少，设为精品后排名更靠前", ReportLogData::CUSTOMIZATION_ALL_BEST},
    {ZPOptimizedItemsType::DealyPromotion, &ZPOptimizeDataVO::delayPromotionJobDataVO, "精品延期",
     "以下%1个精品职位即将到期，延期后继续靠前展示", ReportLogData::CUSTOMIZATION_ALL_DELAY},
};

// How the recruiter has started an optimisation run.
enum class ZPStepType {
  STEP1 = 1,  // with one tap, for all jobs that the app proposes to optimise
  STEP2,      // for chosen jobs
};

// How often the recruiter's jobs were viewed and applied for yesterday.
struct YesterdaysJobs {
  std::optional<qint64> browsnums, delivernums;  // nullopt if unknown
};

namespace ZPEvent {
inline constexpr Event<> SHOW_MANUALOPTIMIZE_VIEW_EVENT{"show_manualoptimize_view_event"};
inline constexpr Event<ZPStepType> SHOW_INOPTIMIZE_VIEW_EVENT{"show_inoptimize_view_event"};
// Sent when an optimisation run has ended. The screen with the result opens only in place of the screen that shows the
// run's progress. A recruiter who has left the progress screen is not disturbed.
inline constexpr Event<> SHOW_ENDOPTIMIZE_VIEW_EVENT{"show_endoptimize_view_event"};
}  // namespace ZPEvent

namespace ZPCustomizationEvent {
inline constexpr ReadRequest<Nothing, YesterdaysJobs> GET_YESTERDAY_DATA{"zpcustomizationevent_get_yesterday_data",
                                                                         90'000};
inline constexpr Request<ZPOptimizeDataVO> CLICK_OPTIMIZATION{"zpcustomizationevent_click_optimization"};
}  // namespace ZPCustomizationEvent

}  // namespace velmora

#pragma once

#include <QtCore/QList>

#include "events/Reports.h"
#include "mvc/Request.h"

namespace velmora {

// The optimisation of a recruiter's jobs: a check finds those that would gain from it, and a run has the server do it.

struct ZPJobVO {
  QString zpJobId;
  QString zpJobTitle;
  bool checked = true;  // goes into the run

  bool operator==(const ZPJobVO&) const = default;
};

// Jobs, by what is done with them.
struct ZPOptimizeDataVO {
  QList<ZPJobVO> refreshJobDataVO, promotionJobDataVO, delayPromotionJobDataVO;

  bool isEmpty() const { return *this == ZPOptimizeDataVO(); }
  bool operator==(const ZPOptimizeDataVO&) const = default;
};

// What is done to some jobs: a ZPOptimizedItemsType.
struct OptimizeOrder {
  int type = 0;
  QList<ZPJobVO> jobs;

  bool operator==(const OptimizeOrder&) const = default;
};
// Answers with those that the server did optimise, in its order.
inline constexpr Change<OptimizeOrder, QList<ZPJobVO>> OPTIMIZE_JOBS{"optimize_jobs", "优化"};

// The server's numbers for what is done with a job. The first is all that a recruiter has who is no VIP.
namespace ZPOptimizedItemsType {
enum : int { NormalRefresh = 0, Refresh = 1, Promotion = 2, DealyPromotion = 3 };
}

struct OptimizeKind {
  int type;
  QList<ZPJobVO> ZPOptimizeDataVO::*jobs;
  const char* name;
  const char* reason;  // why so many jobs (%1) would gain from it
  const char* showAllReport;
};

// In the order in which they are checked, run and shown.
inline constexpr OptimizeKind OPTIMIZE_KINDS[] = {
    {ZPOptimizedItemsType::Refresh, &ZPOptimizeDataVO::refreshJobDataVO, "刷新职位",
     "您最近很关心以下%1个职位的应聘简历，但未刷新相应职位", ReportLogData::CUSTOMIZATION_ALL_REFRESH},
    {ZPOptimizedItemsType::Promotion, &ZPOptimizeDataVO::promotionJobDataVO, "设置精品",
     "以下%1个职位浏览较少，设为精品后排名更靠前", ReportLogData::CUSTOMIZATION_ALL_BEST},
    {ZPOptimizedItemsType::DealyPromotion, &ZPOptimizeDataVO::delayPromotionJobDataVO, "精品延期",
     "以下%1个精品职位即将到期，延期后继续靠前展示", ReportLogData::CUSTOMIZATION_ALL_DELAY},
};

// How a run was asked for.
enum class ZPStepType {
  STEP1 = 1,  // in one tap: every job that waits
  STEP2,      // by choice
};

// How the recruiter's jobs fared yesterday.
struct YesterdaysJobs {
  std::optional<qint64> browsnums, delivernums;  // views and applications
};

namespace ZPEvent {
inline constexpr Event<> SHOW_MANUALOPTIMIZE_VIEW_EVENT{"show_manualoptimize_view_event"};
inline constexpr Event<ZPStepType> SHOW_INOPTIMIZE_VIEW_EVENT{"show_inoptimize_view_event"};
// The run has ended. Its result is shown to a recruiter who has stayed with it, and to no other.
inline constexpr Event<> SHOW_ENDOPTIMIZE_VIEW_EVENT{"show_endoptimize_view_event"};
}  // namespace ZPEvent

namespace ZPCustomizationEvent {
inline constexpr ReadRequest<Nothing, YesterdaysJobs> GET_YESTERDAY_DATA{"zpcustomizationevent_get_yesterday_data",
                                                                         90'000};
inline constexpr Request<ZPOptimizeDataVO> CLICK_OPTIMIZATION{"zpcustomizationevent_click_optimization"};
}  // namespace ZPCustomizationEvent

}  // namespace velmora

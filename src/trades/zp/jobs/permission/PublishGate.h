#pragma once

#include "screens/RequestMixin.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {

using QuickJobs = QList<QuickJobVo>;

// Asks whether the recruiter may publish a job, and fails if not. The answer contains ready-made jobs that the server
// proposes; it may be empty. The job list has a request of its own, because its usage report differs from that of other
// screens.
using PublishCheck = Request<Nothing, QuickJobs>;

namespace ZPDeskEvent {
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_JOB_LIST{"show_publish_view"};
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_WORKBENCH{"show_publish_view_workbench"};
// For screens that cannot show the ready-made jobs that the server proposes: the answer never contains any.
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_WORKBENCH_SKIP{"show_publish_view_workbench_skip"};
}  // namespace ZPDeskEvent

// Checks whether the recruiter may publish a job. If so, opens the job form; if not, shows the reason in a hint. Add
// the gate to a screen's body after the content: it is invisible, but its busy cover blocks taps during the check.
//
//   const auto gate = body->add<PublishGate>(PublishOrigin::JOB_LIST);  // after the content
//   addAction("发布", [gate] { gate->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_JOB_LIST); });
class PublishGate : public Panel {
 public:
  static constexpr char CONTROLLER[] = "zpJobPublishJurisdictionController";
  static constexpr char NO_ANSWER[] = "请求数据异常！请稍后重试。";

  explicit PublishGate(int origin = PublishOrigin::DESK);

  int origin() const { return origin_; }
  PendingRequest& check(const PublishCheck& request);

  // Called with the ready-made jobs that the server proposes, in place of opening the job form. If this function is
  // null or there are no such jobs, the job form opens.
  std::function<void(const QuickJobs&)> onQuickJobs;

 private:
  const int origin_;
};

}  // namespace velmora

#pragma once

#include "screens/RequestMixin.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {

using QuickJobs = QList<QuickJobVo>;

// May the recruiter publish? Each is asked from another place, and answers with the ready-made jobs that he is offered.
using PublishCheck = Request<Nothing, QuickJobs>;

namespace ZPDeskEvent {
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_JOB_LIST{"show_publish_view"};
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_WORKBENCH{"show_publish_view_workbench"};
// Where no ready-made jobs can be shown.
inline constexpr PublishCheck SHOW_PUBLISH_VIEW_EVENT_WORKBENCH_SKIP{"show_publish_view_workbench_skip"};
}  // namespace ZPDeskEvent

// A screen's way to a new job. It lies unseen over the screen's body, which is busy while the server is asked; then the
// form opens, or a hint says why it does not.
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

  // Shows the ready-made jobs, where there are any, in place of the form.
  std::function<void(const QuickJobs&)> onQuickJobs;

 private:
  const int origin_;
};

}  // namespace velmora

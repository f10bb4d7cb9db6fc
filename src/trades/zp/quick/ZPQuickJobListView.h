#pragma once

#include "runtime/Tween.h"
#include "ui/component/ClosesOnBack.h"
#include "zp/jobs/permission/PublishGate.h"

namespace velmora {

namespace ZPEvent {
inline constexpr Event<QuickJobVo> SHOW_QUICK_PUBLISH_VIEW{"show_quick_publish_view"};
}

// A panel that offers ready-made jobs to a recruiter who wants to publish one. It slides down from the top if the
// server proposes such jobs. Otherwise the job form opens.
//
//   const auto jobListView = body->add<ZPQuickJobListView>(body->add<PublishGate>());  // after the content
//   addAction("发布", [jobListView] { jobListView->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH); });
class ZPQuickJobListView : public Group {
 public:
  explicit ZPQuickJobListView(const std::shared_ptr<PublishGate>& gate);

  // Asks the server whether the recruiter may publish. If so, opens this panel or the job form; if not, shows the
  // reason. Does nothing while the panel is visible.
  void check(const PublishCheck& request);

 protected:
  void layoutContents(double width, double height) override;

 private:
  void addPanel();
  void setData(const QuickJobs& jobs);
  void addTile(HGroup& row, const QuickJobVo& job);
  void closeButtonClick();
  void slide(double from, double to, std::function<void()> done = {});

  const std::shared_ptr<PublishGate> gate_;
  const std::shared_ptr<Group> backdrop_ = add<Group>();
  const std::shared_ptr<VGroup> listGroup = add<VGroup>();
  const std::shared_ptr<VGroup> dataGroup = std::make_shared<VGroup>();
  double dropped_ = 0;  // the visible part of the panel, from 0 to 1
  Tween slide_;
  const ClosesOnBack back_{*this, [this] {
                             closeButtonClick();
                             return true;
                           }};
};

}  // namespace velmora

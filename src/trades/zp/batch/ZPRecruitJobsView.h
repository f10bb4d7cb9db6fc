#pragma once

#include "screens/Screen.h"
#include "zp/batch/Batch.h"
#include "zp/parts/TapArea.h"

namespace velmora {

// The screen with ready-made jobs for a kind of shop, such as a restaurant. The recruiter ticks some of them, can
// change salary and description, and publishes them together.
class ZPRecruitJobsView : public Screen {
 public:
  explicit ZPRecruitJobsView(int shopType);

  // Returns to the main screen; the header's back button calls it. The back key does not: it only closes this screen,
  // so that the form for the shop's details appears again.
  void leave() override;

 private:
  using JobPtr = std::shared_ptr<ZPBatchPublishVo>;

  void buildTopBar();
  void buildList();
  void showJobs(const ProposedJobs& jobs);
  void showAllSelected();
  void toggle(const JobPtr& proposed);
  void toggleAll();
  void changeSalary(const JobPtr& proposed);
  void changeDescription(const JobPtr& proposed);
  void dropPublished(const QList<QuickJobVo>& published);
  void publish();

  const std::shared_ptr<ListOf<ZPBatchPublishVo>> jobsArrC = std::make_shared<ListOf<ZPBatchPublishVo>>();
  std::shared_ptr<TickArea> jobsAllSel_;
};

}  // namespace velmora

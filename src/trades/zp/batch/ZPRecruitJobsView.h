#pragma once

#include "screens/Screen.h"
#include "zp/batch/Batch.h"
#include "zp/parts/TapArea.h"

namespace velmora {

// The ready-made jobs for a kind of shop. The recruiter ticks some, may change their salary and description, and
// publishes them at once.
class ZPRecruitJobsView : public Screen {
 public:
  explicit ZPRecruitJobsView(int shopType);

  // The header leads to the main screen; the back key only to the shop's details.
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

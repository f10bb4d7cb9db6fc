#pragma once

#include "screens/ColumnScreen.h"
#include "screens/KeptWords.h"
#include "screens/Unsaved.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Publishes a ready-made job, of which only the salary and the description can be changed.
class ZPQuickJobPublishView : public ColumnScreen {
 public:
  explicit ZPQuickJobPublishView(const QuickJobVo& job);

  QString leaveQuestion() const override { return questionIf(data != stored_); }
  bool keepUnsaved() override { return data == stored_ || kept_.keep({data.salId, data.sal, data.jobinfo}); }

 private:
  void addDescription(VGroup& section);
  void showJob();
  void pickSalary();
  void writeDescription();
  void publish();

  QuickJobVo data, stored_;
  KeptWords kept_{"ready_job_" + data.jobId};
  std::shared_ptr<ZPRecruitClientOPtionItem> salLabel;
  std::shared_ptr<Label> infoArea;
};

}  // namespace velmora

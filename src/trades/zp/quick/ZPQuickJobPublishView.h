#pragma once

#include "screens/ColumnScreen.h"
#include "screens/Keeping.h"
#include "screens/Unsaved.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Publishes a ready-made job, of which only the salary and the description can be changed.
class ZPQuickJobPublishView : public Keeping<ColumnScreen> {
 public:
  explicit ZPQuickJobPublishView(const QuickJobVo& job);

  QString leaveQuestion() const override { return questionIf(data != stored_); }

 private:
  QStringList unsaved() const override { return {data.salId, data.sal, data.jobinfo}; }
  void addDescription(VGroup& section);
  void showJob();
  void pickSalary();
  void writeDescription();
  void publish();

  QuickJobVo data, stored_;
  std::shared_ptr<ZPRecruitClientOPtionItem> salLabel;
  std::shared_ptr<Label> infoArea;
};

}  // namespace velmora

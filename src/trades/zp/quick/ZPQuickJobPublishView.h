#pragma once

#include "screens/ColumnScreen.h"
#include "zp/company/ZPRecruitClientOPtionItem.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Publishes a ready-made job, of which only the salary and the description can be changed.
class ZPQuickJobPublishView : public ColumnScreen {
 public:
  explicit ZPQuickJobPublishView(const QuickJobVo& job);

 private:
  void addDescription(VGroup& section);
  void showJob();
  void pickSalary();
  void writeDescription();
  void publish();

  QuickJobVo data;
  std::shared_ptr<ZPRecruitClientOPtionItem> salLabel;
  std::shared_ptr<Label> infoArea;
};

}  // namespace velmora

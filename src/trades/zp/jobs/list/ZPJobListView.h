#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "zp/jobs/list/SelectMenuButtonGroup.h"
#include "zp/jobs/list/ZPJobListExtItemRenderer.h"
#include "zp/quick/ZPQuickJobListView.h"

namespace velmora {

// The recruiter's jobs under their filter. A tap on one opens its menu.
class ZPJobListView : public Screen {
 public:
  ZPJobListView();

  // To the main screen, whatever lies between.
  void leave() override;

 private:
  void addList();
  void addMenus(const ResumeOptions& states);
  void setFilter(const JobFilter& filter);
  void updateData();
  void select(const JobPointer& job);
  void showMenu(ZPJobDataVo& job, bool open);
  void act(JobAction action, const JobPointer& job);
  void edit(const ZPJobDataVo& job);
  void share(const JobPointer& job);

  std::shared_ptr<PagedList<ZPJobListExtItemRenderer, JobFilter>> jobList;
  std::shared_ptr<SelectMenuButtonGroup> selectMenuGroup;
  std::shared_ptr<ZPQuickJobListView> jobListView;
  JobPointer selected_;
  bool opensFirstRow_ = true;  // with the next page
  double lastPosition_ = 0;    // of the list, to which it comes back after a change
  double reached_ = 0;         // of that way
};

}  // namespace velmora

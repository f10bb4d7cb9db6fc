#pragma once

#include "screens/PagedList.h"
#include "screens/Screen.h"
#include "zp/jobs/list/SelectMenuButtonGroup.h"
#include "zp/jobs/list/ZPJobListExtItemRenderer.h"
#include "zp/quick/ZPQuickJobListView.h"

namespace velmora {

// The recruiter's jobs, below a bar to filter them. A tap on a job opens its menu.
class ZPJobListView : public Screen {
 public:
  ZPJobListView();

  // Returns to the main screen, and closes the screens between. Stops at a form with unsaved changes.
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
  bool opensFirstRow_ = true;  // open the first job's menu when the next page arrives
  double lastPosition_ = 0;    // scroll position to return to when the list was read anew
  double reached_ = 0;         // scroll position reached so far on the way back to lastPosition_
};

}  // namespace velmora

#pragma once

#include "ui/component/Group.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {

// Marks the entry behind which something new waits.
class JobMenuDot : public Element {
 public:
  JobMenuDot();
};

// A tap on an entry of a job's menu.
struct ZPObjectEvent : EventObject {
  static constexpr char JOB_ITEM_MENU_CLICK[] = "jobItemMenuClick";

  ZPObjectEvent(JobAction action, JobPointer job)
      : EventObject(JOB_ITEM_MENU_CLICK, true), action(action), jobItemData(std::move(job)) {}

  const JobAction action;
  const JobPointer jobItemData;
};

// What can be done with a job, two entries to a line. A tap on one is told to whatever the menu stands in.
class JobItemMenu : public Group {
 public:
  JobItemMenu();

  static double heightFor(const ZPJobDataVo& job);
  void show(const JobPointer& job);

 private:
  class Entry;

  void layoutContents(double width, double height) override;

  JobPointer jobItemData;
  QList<JobAction> offered_;
  std::map<JobAction, std::shared_ptr<Entry>> entries_;
};

}  // namespace velmora

#pragma once

#include "ui/component/Group.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {

// The dot on a menu entry. The entry for résumés has it if the job has unread ones, and the entry for sharing until the
// recruiter has tapped it for any job.
class JobMenuDot : public Element {
 public:
  JobMenuDot();
};

// Sent when an entry of a job's menu was tapped. It bubbles.
struct ZPObjectEvent : EventObject {
  static constexpr char JOB_ITEM_MENU_CLICK[] = "jobItemMenuClick";

  ZPObjectEvent(JobAction action, JobPointer job)
      : EventObject(JOB_ITEM_MENU_CLICK, true), action(action), jobItemData(std::move(job)) {}

  const JobAction action;
  const JobPointer jobItemData;
};

// The menu of a job, with two entries in a line. A tap on an entry sends a ZPObjectEvent, which bubbles.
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

#pragma once

#include "screens/RecordRow.h"
#include "ui/widgets/MessageDigital.h"
#include "zp/jobs/list/JobItemMenu.h"

namespace velmora {

// A row of the job list: the job's title, unread count and state, and below them the menu while isShowMenu is set.
class ZPJobListExtItemRenderer : public RecordRow<ZPJobDataVo> {
 public:
  static constexpr double ITEM_HEIGHT = 133;

  ZPJobListExtItemRenderer();
  static QString idOf(const ZPJobDataVo& job) { return job.jobid; }

 private:
  class TitleLine;

  std::shared_ptr<Label> addFact(double left);
  void show(const ZPJobDataVo& job) override;
  void showMenu(bool open);
  void measure() override;
  void layoutContents(double width, double height) override;

  std::shared_ptr<TitleLine> title_;
  std::shared_ptr<Label> kind_, views_, state_;
  std::shared_ptr<BitmapImage> arrow_;
  std::shared_ptr<JobItemMenu> menu_;  // null until the menu is first opened
};

}  // namespace velmora

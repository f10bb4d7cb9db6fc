#include "../desk/DeskStory.h"

namespace velmora {
namespace {

using localserver::Job;

// Nothing covers the job list while a job is refreshed, promoted or closed, so the recruiter can go on using it.
class JobsMeanwhile : public RecruitersDeskStory {
 protected:
  void openWith(const QStringList& titles) {
    jobs().clear();
    for (const QString& title : titles) {
      jobs().append({.title = title});
      jobs().last().id = int(jobs().size());
      jobs().last().refreshed = localserver::World::now().addDays(-1 - jobs().size());
    }
    openDesk();
    tap("职位管理");
  }
};

TEST_F(JobsMeanwhile, ATapOnItsWayDoesNothingToAJobThatHasMovedThere) {
  openWith({"收银员", "保洁员", "店长", "司机"});
  tap("职位状态");
  tap("显示中");
  server["hire.close"].next().hold();
  tap("关闭");
  tap("确定");
  tap("店长");
  // The recruiter is about to fold this row again with a tap on its lower right part.
  const Element& title = get<Label>("店长");
  const QPointF finger(ApplicationInfo::appWidth() * 0.6, title.toStage({0, title.height()}).y() + 40);
  server["hire.close"].release();
  waitUntil([this] { return !shows("收银员") && shows("店长"); });
  touch(finger);
  wait(1);
  EXPECT_EQ(server["hire.dooptimized"].count(), 0) << "a premium place is spent, and stays so until tomorrow";
  EXPECT_EQ(alert(), "");
}

}  // namespace
}  // namespace velmora

// The recruiter's jobs.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour jobList("job_list", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("管理");
  app.tap("职位管理");
  app.keep("jobs");
  app.tap("查看");
  app.keep("page");
  app.back();
  app.tap("职位状态");
  app.keep("filter");
  app.tap("未显示");
  app.tap(Target("已关闭").nth(0));
  app.keep("closed");
});

}  // namespace
}  // namespace velmora

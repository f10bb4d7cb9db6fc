// Saves pictures of the recruiter's jobs, and of the pickers in the form for a job.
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

  app.tap(Target("浏览").nth(0));
  app.tap("修改");
  const auto visit = [&](const char* row, const char* name) {
    app.tap(row);
    app.keep(name);
    app.back();
  };
  visit("薪资水平：", "salaries");
  visit("职位类别：", "categories");
  visit("福利保障：", "benefits");
  app.tap("工作地点：");
  app.keep("place");
  visit("城市", "cities");
  visit("区域", "districts");
  app.back();
  app.back();

  app.tap("职位状态");
  app.keep("filter");
  app.tap("未显示");
  app.tap(Target("已关闭").nth(0));
  app.keep("closed");
});

}  // namespace
}  // namespace velmora

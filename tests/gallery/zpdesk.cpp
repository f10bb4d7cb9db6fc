// Saves pictures of the recruiter's desk, and of the optimisation of jobs.
#include "Gallery.h"
#include "localserver/World.h"

namespace velmora {
namespace {

const GalleryTour recruitersDesk("zpdesk", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("收下了");
  app.tap("您可免费领取");
  app.see("立即搜索简历");
  app.keep("free-resumes");
  app.back();
  app.tap("管理");
  app.keep("desk");
  app.tap("定制优化");
  app.tap("陆家嘴店 服务员");
  app.keep("custom");
  app.scrollToEnd();
  app.keep("custom-end");
  app.back();

  const auto runs = app.server["hire.batchdooptimized"];
  runs.with("type", "2").hold();
  app.tap("一键优化");
  app.see("设置精品...");
  app.keep("running");
  runs.release();
  app.see("已为您优化以下职位");
  app.rest();
  app.keep("done");
});

}  // namespace
}  // namespace velmora

// Saves pictures of the search for résumés, of some résumés that it finds, and of the packages to buy.
#include "Gallery.h"
#include "localserver/zp/ResumeSales.h"

namespace velmora {
namespace {

const GalleryTour resumeSearch("resume_search", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("管理");
  app.tap("简历搜索");
  app.keep("start");
  app.tap("北京");
  app.keep("cities");
  app.tap("S");
  app.tap("上海");
  app.tap("搜索");
  app.tap("年龄");
  app.keep("filter");
  app.tap("21-30岁");
  app.tap(icon("download_normal.png").nth(0));
  app.tap("下载简历");
  app.keep("downloaded");
  app.tap("关闭");
  app.tap(Target("最近职位").nth(0));
  app.keep("phone");
  app.back();

  app.server.get<localserver::ResumeSales>().pointsOf(
      *app.server.get<localserver::People>().find(demo::RECRUITER.uid)) = {0, 0};
  app.tap(Target("最近职位").nth(3));
  app.keep("stranger");
  app.tap("邀请投递");
  app.tap("确定");
  app.tap("查看联系方式");
  app.keep("packages");
  app.tap("取消");
  app.back();
  app.keep("hits");
});

}  // namespace
}  // namespace velmora

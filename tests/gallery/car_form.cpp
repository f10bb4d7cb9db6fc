/*
 * Walks a car dealer through posting a used car: choosing brand, series and model, adding photos,
 * a first attempt to publish, the charge, and editing the finished listing. The steps build on
 * each other, since each tap needs the screen that the one before has opened.
 */
#include "Gallery.h"
#include "localserver/car/CarStock.h"

namespace velmora {
namespace {

const GalleryTour carFormTour("car-form", [](Tour& app) {
  auto& dealer = *app.server.get<localserver::People>().find(demo::DEALER.uid);
  // Set before the login, so that publishing leads to the charge dialog.
  app.server.get<localserver::CarStock>().freePosts(dealer) = 0;
  app.logIn(demo::DEALER);
  app.tap("车源管理");
  app.tap("发布");
  app.tap("二手车");
  app.keep("empty");
  app.tap("请选择车辆品牌");
  app.keep("brands");
  app.tap("碧涛");
  app.tap("请选择车系");
  app.tap("潮生");
  app.tap("请选择车型");
  app.keep("models");
  app.tap("舒适型");
  app.tap("请选择颜色");
  app.keep("colours");
  app.tap(Target("色").nth(1));
  app.tap("请选择上牌时间");
  app.keep("month");
  app.tap("确定");
  app.type("请填写里程", "4.2");
  app.type("请填写售价", "15.8");
  // The album must be filled before 从相册选择 is tapped; both photo sections pick from it.
  app.album = {CAR_PHOTO, CAR_PHOTO};
  for (const char* way : {"添加照片", "行驶证:"}) {
    app.scrollTo(way);
    app.tap(way);
    app.tap("从相册选择");
  }
  // This first attempt comes before the description is typed, and is pictured as the objection.
  // The second one, with the description, gets as far as the charge.
  app.tap(Target("发布").nth(0));
  app.wait(3);
  app.keep("objection");
  app.type("补充说明", "个人一手车，全程4S店保养，无事故无泡水。\n支持第三方检测，可分期。");
  app.tap("年检、保险等");
  app.keep("details");
  app.back();
  app.keep("filled");
  app.tap(Target("发布").nth(0));
  app.keep("charge");
  app.tap("确定");
  app.see("知道了");
  app.rest();
  app.keep("published");
  app.tap("知道了");
  app.wait(1);
  app.keep("listed");
  app.tap("15.8万元");
  app.tap("修改");
  app.see("品牌:");
  app.wait(1);
  app.keep("edit");
});

}  // namespace
}  // namespace velmora

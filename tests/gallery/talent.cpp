// Saves pictures of the screens on which a recruiter invites recommended job seekers, and of those on which a new
// recruiter describes their shop and publishes ready-made jobs.
#include "Gallery.h"
#include "model/Settings.h"

namespace velmora {
namespace {

const GalleryTour talent("talent", [](Tour& app) {
  // The clock is set to noon, since no job seeker is invited at night.
  Clock::instance().setManualTime(QDateTime(QDate::currentDate(), QTime(12, 0)).toMSecsSinceEpoch());
  app.logIn(demo::RECRUITER);
  app.tap("收下了");
  app.tap("推荐求职者");
  app.keep("guide");
  app.tap("知道了");
  app.see(icon("talentSelection_teld.png"));
  app.keep("list");
  app.tap(Target(" / 男 / ").nth(0));
  app.see("简历详情");
  app.rest();
  app.keep("resume");
  app.back();
  app.tap("全选");
  for (int row = 0; row < 3; ++row) app.tap(icon("checkboxback.png").nth(row));
  app.tap("发送邀请");
  app.see("已发送给2位");
  app.keep("sending");
  app.back();
  app.tap("推荐求职者");
  app.keep("invited");
});

const GalleryTour newShop("newshop", [](Tour& app) {
  Settings::instance().deviceFolder = DEMO_DEVICE;
  app.startLogin(demo::NEW_RECRUITER);
  app.see("网店");
  app.rest();
  app.keep("kinds");
  app.tap("餐馆");
  app.type("店铺名称", "阿娘面馆");
  app.type("联系电话", "010-58881234");
  app.see("建国路");
  app.keep("details");
  app.tap("我要招人");
  app.tap("厨师长");
  app.keep("jobs");
  app.tap("12000-20000/月");
  app.keep("salaries");
  app.tap("面议");
  app.tap("管理后厨");
  app.keep("description");
  app.tap("确定");
  app.tap("发布职位");
  app.see("收到邀请");
  app.keep("published");
});

}  // namespace
}  // namespace velmora

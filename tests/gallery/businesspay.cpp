// Saves pictures of pinning and promoting a listing, with coupons and the pay page.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour paying("pay", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.tap("租房管理");
  app.tap(icon("guideList.png"));
  app.tap("双井富力城 两居室");
  app.tap("智能推广");
  app.keep("smart");
  app.tap("返回");
  app.tap("未置顶");
  app.tap("使用优惠劵");
  app.tap("2.5元");
  app.keep("coupons");
  app.tap("确定");
  app.keep("at-once");
  app.tap("置顶时长");
  app.tap("30天");
  app.tap("确认置顶");
  app.wait(1);
  app.keep("page");
  app.tap("返回");
  app.tap("免费置顶");
  app.keep("free");
  app.tap("计划置顶");
  app.tap("结束日期");
  app.keep("plan");
  app.tap("取消");
  app.tap("立即置顶");
  app.tap("置顶时长");
  app.tap("1天");
  app.tap("确认置顶");
  app.tap("置顶中");
  app.keep("pinned");
});

}  // namespace
}  // namespace velmora

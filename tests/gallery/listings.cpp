// Saves pictures of a broker's lists of listings.
#include "Gallery.h"
#include "localserver/World.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

const GalleryTour listings("listings", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.tap("租房管理");
  app.keep("guide");
  app.tap(icon("guideList.png"));
  app.keep("stock");
  app.tap("批量推送");
  app.tap("拎包入住");
  app.keep("batch");
  app.tap("确认推送");
  app.keep("days");
  app.tap("3天");
  app.tap("推送房源");
  app.keep("pushed");
  app.tap("诚信房源");
  app.tap("搜索");
  // The field is found by its class, so the step does not depend on a prompt.
  app.type(a<TextInput>(), "三居");
  app.keep("search");
  app.tap("在线推广");
  app.keep("promoted");
  app.tap("筛选");
  app.keep("filter");
  app.tap("置顶");
  app.keep("top");
  app.back();
  // Prepares an empty answer for the next request for posts, before the tap that causes it. It
  // serves one request, so the tax-free list opened afterwards is answered as usual.
  app.server["vip.get_fangchan_postlist"].next().say({});
  app.tap("二手房管理");
  app.keep("empty");
  app.tap("免税房源");
  app.keep("taxfree");
});

}  // namespace
}  // namespace velmora

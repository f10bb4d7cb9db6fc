// Saves pictures of the screens on which a dealer looks for cars to buy.
#include "Gallery.h"

namespace velmora {
namespace {

// Every picture shows the state that the steps before it left behind, so a step added or removed
// here changes the later pictures too.
const GalleryTour sourcing("sourcing", [](Tour& app) {
  app.logIn(demo::DEALER);
  app.tap(icon("collectCarTabIconNorm.png"));
  app.see(icon("collectCarViewGuide.png"));
  app.keep("guide");
  app.tap(icon("collectCarViewGuide.png"));
  app.wait(1);
  app.keep("cars");
  app.tap(Target("调过价").nth(0));
  app.wait(1);
  app.keep("detail");
  app.scrollToEnd();
  app.keep("detail-end");
  app.tap("条更新记录");
  app.keep("history");
  // Two steps back are needed: the first leaves the history for the car's detail, the second
  // leaves the detail for the list with its filters.
  app.back();
  app.back();
  app.tap("城市");
  app.keep("city");
  app.tap("哈尔滨");
  app.tap("车龄");
  app.keep("age");
  app.tap("5年内");
  app.tap("品牌");
  app.tap("碧涛");
  app.tap("潮生");
  app.tap(Target("潮生").nth(0));
  app.tap("碧涛");
  app.keep("brand");
  app.back();
  app.tap("更多");
  app.tap("3万以下");
  app.tap("个人");
  app.keep("more");
  app.tap("确定");
  app.keep("none");
});

}  // namespace
}  // namespace velmora

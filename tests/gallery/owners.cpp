// Saves pictures of the owners' listings, and of the bidding for a top place.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour owners("owners", [](Tour& app) {
  app.logIn(demo::BROKER);
  app.scrollTo("7套新上业主房源");
  app.tap("7套新上业主房源");
  app.see(icon("guide/qfy.png"));
  app.keep("guide");
  app.tap(icon("guide/qfy.png"));
  app.tap(Target("赶紧抢>").nth(1));
  app.tap(Target("赶紧抢>").nth(1));
  app.tap(Target("联系业主").nth(0));
  app.wait(2);
  app.keep("open");
  app.tap("苹果社区");
  app.keep("detail");
  app.back();
  app.tap("已抢房源");
  app.keep("grabbed");
  app.back();
  app.scrollTo("租房管理");
  app.tap("租房管理");
  app.tap(icon("guideList.png"));
  app.tap("双井富力城 两居室");
  app.tap("第3名");
  app.keep("bid");
});

}  // namespace
}  // namespace velmora

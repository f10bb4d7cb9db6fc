// Saves pictures of a car dealer's screens: the desk (the first tab), the lists of posts, and a post's details.
#include "Gallery.h"
#include "localserver/World.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

const GalleryTour carPosts("car_posts", [](Tour& app) {
  app.logIn(demo::DEALER);
  app.wait(1);
  app.keep("desk");
  app.tap("车源管理");
  app.keep("all");
  app.tap("批量推送");
  app.tap("七座商务车");
  app.keep("batch");
  app.tap("搜索");
  app.type(a<TextInput>(), "一手车");
  app.keep("search");
  app.tap("刷新");
  app.keep("refreshed");
  app.server["ershouche.get_post_list"].next().say({});
  app.tap("优先推送");
  app.keep("empty");
  app.tap("精准推广");
  app.keep("promoted");
  app.tap("暂停中");
  app.keep("detail");
});

}  // namespace
}  // namespace velmora

// Saves pictures of the recruiter's company profile, and of quick publishing.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour company("company", [](Tour& app) {
  app.logIn(demo::RECRUITER);
  app.tap("收下了");
  app.tap("发布");
  app.keep("strip");
  app.tap("管理");
  app.tap("发布");
  app.keep("strip-desk");
  app.tap("厨师长");
  app.keep("quick");
  app.back();

  app.tap("设置");
  app.tap("账号:");
  app.keep("profile");
  // Going back after each picture returns to the profile, where the next row can be tapped. Just
  // the first entry spells out std::pair, since the list takes its element type from it and the
  // braced entries convert to that.
  for (const auto& [row, name] : {std::pair("公司类型", "type"),
                                  {"所属行业", "trades"},
                                  {"公司性质", "nature"},
                                  {"公司福利", "welfare"},
                                  {"公司简介", "summary"}}) {
    app.tap(row);
    app.keep(name);
    app.back();
  }
});

}  // namespace
}  // namespace velmora

// Saves pictures of screens with long lines, in narrow windows.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour narrow("narrow", [](Tour& app) {
  // Pictures the current screen in two window sizes, so keep("jobs") gives "jobs-480" and
  // "jobs-600". The window goes back to 720 x 1280 at the end, so the taps that follow find their
  // targets in that size and not in a narrow one.
  const auto keep = [&app](const QString& name) {
    for (const auto& [width, height] : {std::pair(480, 900), {600, 1000}}) {
      app.stage().setSize(width, height);
      app.rest();
      app.keep(QString("%1-%2").arg(name).arg(width));
    }
    app.stage().setSize(720, 1280);
    app.rest();
  };
  app.logIn(demo::RECRUITER);
  app.tap("收下了");
  keep("stream");
  app.tap("联系人");
  keep("contacts");
  app.back();
  app.tap("管理");
  app.tap("职位管理");
  keep("jobs");
  app.back();
  app.tap("简历搜索");
  keep("search");
  app.back();
  app.tap("简历管理");
  app.tap("陈小梅");
  keep("resume");

  app.logIn(demo::BROKER);
  keep("desk");
  app.tap("消息");
  keep("messages");

  app.logIn(demo::SHOP);
  keep("shop");
});

}  // namespace
}  // namespace velmora

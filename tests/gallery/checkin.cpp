// Saves pictures of a broker's check-in: the pop-up that offers it, the communities, a ranking and the history.
#include "Gallery.h"
#include "platform/desktop/DeviceFiles.h"

namespace velmora {
namespace {

const GalleryTour checkInTour("checkin", [](Tour& app) {
  QFile place(DeviceFiles::path("location.json"));
  if (QDir().mkpath(QFileInfo(place).path()) && place.open(QIODevice::WriteOnly))
    place.write(R"({"latitude": 39.9147, "longitude": 116.4668})");
  place.close();
  app.startLogin(demo::BROKER);
  app.see("每日签到");
  app.keep("offer");
  app.tap("立即签到");
  app.keep("reward");
  app.tap("确定");
  app.tap("小区签到");
  app.keep("communities");
  app.tap("富力城");
  app.keep("ranking");
  app.tap("展示名片");
  app.keep("card");
  app.tap(icon("close.png"));
  app.tap("签到记录");
  app.keep("history");
});

}  // namespace
}  // namespace velmora

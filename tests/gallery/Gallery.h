#pragma once

#include <functional>

#include "driver/Driver.h"
#include "mvc/Configuration.h"
#include "runtime/Clock.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// Adds a picture to the gallery, which shows the app's widgets and screens:
//
//   static const GalleryPage page("buttons", [](Stage& stage) { stage.add<Button>(styles::LoginButtonStyle, "登录");
//   });
//
// The function fills an empty stage or pushes a screen onto the ViewNavigator, once for each screen density. The
// picture is taken after one second of the app's time. If more time is needed, call Clock::instance().advance() in the
// function.
struct GalleryPage {
  GalleryPage(const char* name, std::function<void(Stage&)> show) : name(name), show(std::move(show)) {
    all().push_back(this);
  }
  static std::vector<const GalleryPage*>& all() {
    static std::vector<const GalleryPage*> pages;
    return pages;
  }

  const char* name;
  std::function<void(Stage&)> show;
};

// The driver with which a GalleryTour goes through the running app.
class Tour : public Driver {
 public:
  Tour(int dpi, QString fileStart) : Driver({.dpi = dpi}), dpi_(dpi), fileStart_(std::move(fileStart)) {}
  // Saves a picture of the current screen for the gallery.
  void keep(const QString& name) const { savePicture(QString("%1-%2-%3.png").arg(fileStart_, name).arg(dpi_)); }

 private:
  const int dpi_;
  const QString fileStart_;
};

// Adds pictures of the running app to the gallery. The function leads to each screen by taps, and keeps a picture of
// it. It runs once for each screen density:
//
//   const GalleryTour tour("broker", [](Tour& app) { app.logIn(demo::BROKER); app.tap("消息"); app.keep("messages");
//   });
struct GalleryTour {
  GalleryTour(const char* name, std::function<void(Tour&)> go) : name(name), go(std::move(go)) {
    all().push_back(this);
  }
  static std::vector<const GalleryTour*>& all() {
    static std::vector<const GalleryTour*> tours;
    return tours;
  }

  const char* name;
  std::function<void(Tour&)> go;
};

// Registers a controller that receives its screen's requests, and never answers them.
inline void silentController(const QString& id) {
  struct Silent : HandleController {
    void req(const HandleTokenPtr&) override {}
  };
  if (Configuration::getConfig(id)) return;
  Configuration document;
  document.bean<Silent>(id);
  document.init();
}

}  // namespace velmora

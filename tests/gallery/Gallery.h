#pragma once

#include <functional>

#include "driver/Driver.h"
#include "mvc/Configuration.h"
#include "runtime/Clock.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"

namespace velmora {

// A page of the gallery: a screenful of widgets, or a screen of the app in some state.
//
//   static const GalleryPage page("buttons", [](Stage& stage) { stage.add<Button>(styles::LoginButtonStyle, "登录");
//   });
//
// It is made on an empty stage with a view stack, at each density; then a second passes, and the picture is taken. Let
// more time pass yourself (Clock::instance().advance()) where a page needs it.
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

// The driver of a tour through the running app.
class Tour : public Driver {
 public:
  Tour(int dpi, QString fileStart) : Driver({.dpi = dpi}), dpi_(dpi), fileStart_(std::move(fileStart)) {}
  // The screen as it is now goes into the gallery.
  void keep(const QString& name) const { savePicture(QString("%1-%2-%3.png").arg(fileStart_, name).arg(dpi_)); }

 private:
  const int dpi_;
  const QString fileStart_;
};

// Screens that the driver reaches, with the local server's data. The tour is made once for each density:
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

// A controller that hears what its screen asks, and says nothing.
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

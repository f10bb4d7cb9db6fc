#pragma once

#include <functional>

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

// A controller that hears what its screen asks, and says nothing.
inline void silentController(const QString& id) {
  if (Configuration::getConfig(id)) return;
  Configuration document;
  document.bean<HandleController>(id);
  document.init();
}

}  // namespace velmora

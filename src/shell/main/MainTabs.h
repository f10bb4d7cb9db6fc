#pragma once

#include <span>

#include "mvc/Framework.h"
#include "shell/session/TabSet.h"

namespace velmora {

// One tab of the main screen. The class of its screen is a name that the screen's module gave to
// ViewClass::registerName().
struct MainTab {
  const char *name, *clazz, *caption, *normalIcon, *selectedIcon;
  void (*show)(Framework& bus);  // tells the screen's module that the tab was selected
};

// The tabs of a merchant, from left to right.
std::span<const MainTab> tabsOf(TabSet set);
// The same as the tab navigator takes them.
QString tabXmlOf(std::span<const MainTab> tabs);

}  // namespace velmora

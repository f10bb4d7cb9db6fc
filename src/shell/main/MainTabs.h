#pragma once

#include <span>

#include "mvc/Framework.h"
#include "shell/session/TabSet.h"

namespace velmora {

// A tab of the main screen. `clazz` is the name of the tab's screen class, as it was registered with
// ViewClass::registerName().
struct MainTab {
  const char *name, *clazz, *caption, *normalIcon, *selectedIcon;
  void (*show)(Framework& bus);  // tells the screen's module that the tab was selected
};

// Returns the tabs of a set, from left to right.
std::span<const MainTab> tabsOf(TabSet set);
// Returns the tabs as XML, in the form that the tab navigator reads.
QString tabXmlOf(std::span<const MainTab> tabs);

}  // namespace velmora

#include "shell/main/MainInterface.h"

namespace velmora {
namespace {

constexpr Style NORMAL{.color = 0xEFD8CF, .size = 24, .fontName = fonts::LIGHT};
constexpr Style SELECTED{.color = 0xFFAF24, .size = 24, .fontName = fonts::LIGHT};
constexpr Style TAB{.normalTextStyle = &NORMAL, .selectedTextStyle = &SELECTED};
constexpr Style BAR{.tabStyle = &TAB, .tabBackgroundColor = 0x40352D, .tabBorderColor = 0x1A1614};

}  // namespace

MainInterface::MainInterface() : tabs(std::make_shared<TarvikTabNavigator>()) {
  name = NAVIGATOR;
  setControllerId(PostLoginLoad::CONTROLLER);
  tabs->setStyle(BAR);
  tabs->setPercentWidth(100);
  tabs->setPercentHeight(100);
  addEventListener(TOGGLE_CURRENT_VIEW, listener(this, &MainInterface::onCurrent));
}

void MainInterface::createChildren() {
  View::createChildren();
  TarvikTabNavigatorInstance::saveInstance(NAVIGATOR, tabs);
  addElement(tabs);
  getMainDataHandler();
}

void MainInterface::onCurrent(EventObject&) {
  // A push message has opened another screen over it before any tab was selected.
  if (!std::exchange(firstShow_, false) && tabs->index() < 0) tabs->setIndex(0);
}

void MainInterface::destroy() {
  load_.stop();
  if (TarvikTabNavigatorInstance::getInstance(NAVIGATOR) == tabs) TarvikTabNavigatorInstance::deleteInstance(NAVIGATOR);
  View::destroy();
}

}  // namespace velmora

#include "shell/main/MainInterface.h"

#include "shell/ShellEvents.h"

namespace velmora {
namespace {

constexpr Style NORMAL{.color = 0xEFD8CF, .size = 24, .fontName = fonts::LIGHT};
constexpr Style SELECTED{.color = 0xFFAF24, .size = 24, .fontName = fonts::LIGHT};
constexpr Style TAB{.normalTextStyle = &NORMAL, .selectedTextStyle = &SELECTED};
constexpr Style BAR{.tabStyle = &TAB, .tabBackgroundColor = 0x40352D, .tabBorderColor = 0x1A1614};

}  // namespace

MainInterface::MainInterface() : tabs(std::make_shared<TarvikTabNavigator>()) {
  name = NAVIGATOR;
  setControllerId(CONTROLLER);
  tabs->setStyle(BAR);
  tabs->fillParent();
  addEventListener(TOGGLE_CURRENT_VIEW, listener(this, &MainInterface::onCurrent));
}

void MainInterface::createChildren() {
  View::createChildren();
  TarvikTabNavigatorInstance::saveInstance(NAVIGATOR, tabs);
  addElement(tabs);
  getMainDataHandler();
}

void MainInterface::getMainDataHandler() {
  // If an earlier loading is still under way, do not start a second one beside it. Load again when it has ended, since
  // the data may have changed.
  isBehind_ = loading_ && !loading_->destroyed();
  if (isBehind_) return;
  const auto token = HandleToken::make(IMEvent::LOGIN_GET_CONTACTS, {}, [this](const auto&) {
    if (isBehind_) getMainDataHandler();
  });
  loading_ = token;
  token->req(Framework::getInstance().getControllerById(CONTROLLER));
}

void MainInterface::onCurrent(EventObject&) {
  // Usually a tab is selected when the main screen appears for the first time. If a tapped push message has opened
  // another screen instead, select a tab when the merchant comes back from there.
  if (!std::exchange(firstShow_, false) && tabs->index() < 0) tabs->setIndex(0);
}

void MainInterface::destroy() {
  if (loading_) loading_->destory();
  if (TarvikTabNavigatorInstance::getInstance(NAVIGATOR) == tabs) TarvikTabNavigatorInstance::deleteInstance(NAVIGATOR);
  View::destroy();
}

}  // namespace velmora

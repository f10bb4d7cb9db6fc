#pragma once

#include "shell/session/MainScreen.h"
#include "ui/component/View.h"
#include "ui/tabs/TarvikTabNavigator.h"

namespace velmora {

// The main screen, with the bar of tabs. It requests the merchant's data, such as the contacts, as soon as it is
// created. Other modules find the bar by the name "mainInterface", with TarvikTabNavigatorInstance.
class MainInterface : public View, public MainScreen {
 public:
  static constexpr char NAVIGATOR[] = "mainInterface", CONTROLLER[] = "loginDataController";

  MainInterface();

  const std::shared_ptr<TarvikTabNavigator> tabs;

  void getMainDataHandler() override;
  void destroy() override;

 protected:
  void createChildren() override;

 private:
  void onCurrent(EventObject&);

  HandleTokenPtr loading_;
  bool isBehind_ = false;
  bool firstShow_ = true;
};

}  // namespace velmora

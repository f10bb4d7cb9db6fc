#pragma once

#include "shell/session/MainScreen.h"
#include "ui/component/View.h"
#include "ui/tabs/TarvikTabNavigator.h"

namespace velmora {

// The main screen: the bar of tabs, which other modules find as "mainInterface". It has what belongs to the user loaded
// as soon as it exists.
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

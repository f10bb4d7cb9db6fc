#pragma once

#include "mvc/Configuration.h"
#include "runtime/Clock.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/MenuExitSheet.h"

namespace velmora {

// The application object. It registers all modules, and then sends the first broadcast, SHOW_GUIDE_VIEW, on which the
// shell module opens the first screen.
class velmora_for_android : public CallbackOwner {
 public:
  // Create it after the settings have been read.
  velmora_for_android();
  ~velmora_for_android();

  const std::shared_ptr<Stage>& stage() const { return stage_; }
  // Starts the app. Throws if a module's configuration contains an error, such as a bean's id that is used twice.
  void start();

 private:
  void preinitialize();
  void creationComplete();
  void onLaunched(EventObject& event);
  void onActivate(EventObject&) { navigator->appIsActivate = true; }
  void onDeactivate(EventObject&);
  void keepNewInput();

  std::shared_ptr<Stage> stage_;
  std::shared_ptr<ViewNavigator> navigator;
  std::unique_ptr<MenuExitSheet> menuKey_;
  Subscription wiring_;
  Timer keeping_;
  int keptActions_ = 0;  // userActionCount() at the last call of keepNewInput()
};

}  // namespace velmora

#pragma once

#include "mvc/Configuration.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/MenuExitSheet.h"

namespace velmora {

// The application object. It brings the screen's metrics into the toolkit, registers the documents of all modules,
// connects the device's services and sends the first broadcast, with which the shell takes over.
class velmora_for_android : public CallbackOwner {
 public:
  // The settings are read by now.
  velmora_for_android();
  ~velmora_for_android();

  const std::shared_ptr<Stage>& stage() const { return stage_; }
  // Runs the start-up. An error in a module's document ends it.
  void start();

 private:
  void preinitialize();
  void creationComplete();
  void onLaunched(EventObject& event);
  void onActivate(EventObject&) { navigator->appIsActivate = true; }
  void onDeactivate(EventObject&);

  std::shared_ptr<Stage> stage_;
  std::shared_ptr<ViewNavigator> navigator;
  std::unique_ptr<MenuExitSheet> menuKey_;
  Subscription wiring_;
};

}  // namespace velmora

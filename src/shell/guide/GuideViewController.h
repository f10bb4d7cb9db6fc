#pragma once

#include "services/update/IUpdateManager.h"
#include "sql/SQLManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Starts the app's work: restores the data of an earlier version, checks for an update, shows the guide unless the user
// has seen its current version, and continues with the login.
class GuideViewController : public IMController {
 public:
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<IUpdateManager> updateManager;

  void showGuideView();

 private:
  void begin();
  void onScreenCreated(EventObject& event);
  void onEnd(EventObject& event);
};

}  // namespace velmora

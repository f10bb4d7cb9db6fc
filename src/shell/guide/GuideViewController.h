#pragma once

#include "services/update/IUpdateManager.h"
#include "sql/SQLManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Begins the app's work: it looks for a new version, shows the guide once for each of its versions, and goes on to the
// login.
class GuideViewController : public IMController {
 public:
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<IUpdateManager> updateManager;

  void showGuideView();

 private:
  void begin();
  void onCreated(EventObject& event);
  void onEnd(EventObject& event);
};

}  // namespace velmora

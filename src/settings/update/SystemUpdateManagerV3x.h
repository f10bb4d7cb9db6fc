#pragma once

#include "runtime/Clock.h"
#include "services/update/IUpdateManager.h"
#include "settings/update/AndUpdater.h"

namespace velmora {

class Element;

// Offers a new version of the app, or insists on it. On iOS the app store does that.
class SystemUpdateManagerV3x : public IUpdateManager {
 public:
  bool finishMove(std::function<void()> goOn) override;
  void check(bool showPrompt) override;

 private:
  void showBusy();
  // Asks the user to uninstall the app's earlier version, if it is still installed under its former package name.
  // Returns whether it has asked.
  static bool offerUninstall();
  void conclude(const Outcome<AndUpdater::Offer>& offer, bool showPrompt);
  static void recommend(const UpdateVO& update);
  void demand(const UpdateVO& update);
  void closeApp();

  std::optional<AndUpdater> updater_;  // created by the first check
  std::weak_ptr<Element> busy_;
  Timer demandAgain_;
};

}  // namespace velmora

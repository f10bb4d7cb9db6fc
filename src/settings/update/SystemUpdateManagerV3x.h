#pragma once

#include "runtime/Clock.h"
#include "services/update/IUpdateManager.h"
#include "settings/update/AndUpdater.h"

namespace velmora {

class Element;

// Offers a newer version, or demands it; on iOS that is the store's affair.
class SystemUpdateManagerV3x : public IUpdateManager {
 public:
  bool finishMove(std::function<void()> goOn) override;
  void check(bool showPrompt) override;

 private:
  void showBusy();
  // Whether the user is asked to uninstall the older package.
  static bool offerUninstall();
  void conclude(const Outcome<AndUpdater::Offer>& offer, bool showPrompt);
  static void recommend(const UpdateVO& update);
  void demand(const UpdateVO& update);
  void closeApp();

  std::optional<AndUpdater> updater_;  // from the first check on
  std::weak_ptr<Element> busy_;
  Timer demandAgain_;
};

}  // namespace velmora

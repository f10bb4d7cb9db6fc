#pragma once

#include "runtime/Clock.h"
#include "services/update/IUpdateManager.h"
#include "settings/update/AndUpdater.h"

namespace velmora {

class Element;

// Offers a newer version, or demands it; on iOS that is the store's affair. Its first check, which comes before any
// database is open, also finishes the move from the older package.
class SystemUpdateManagerV3x : public IUpdateManager {
 public:
  void check(bool showPrompt) override;

 private:
  void showBusy();
  // Whether the user is asked to uninstall that package.
  static bool finishMove();
  void conclude(const Outcome<AndUpdater::Offer>& offer, bool showPrompt);
  static void recommend(const UpdateVO& update);
  void demand(const UpdateVO& update);
  void closeApp();

  std::optional<AndUpdater> updater_;  // from the first check on
  std::weak_ptr<Element> busy_;
  Timer demandAgain_;
};

}  // namespace velmora

/*
 * Connects the dealer's lists of posts to the app's events: one bean serves the data, and the
 * other opens the screen.
 */
#include "car/CarStartConfig.h"
#include "car/posts/CarIMSocketManager.h"
#include "car/posts/CarListView.h"

namespace velmora {
namespace {

class CarListController : public ScreenController {
 public:
  void showListView() {
    // Each event creates a new screen, so the tab, the search and the ticks start afresh.
    const auto screen = std::make_shared<CarListView>();
    show(screen);
    screen->setCanShowMainMenu(true);
  }
};

}  // namespace

void CarStartConfig::declareLists() {
  using namespace CarListEvent;
  bean<CarIMSocketManager>("carIMSocketManager")
      .with(&CarIMSocketManager::memberPosts, "memberPosts")
      .on(MemberPostChange::ENDED, &CarIMSocketManager::changeEnded)
      .on(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, &CarIMSocketManager::promotionTold);
  // The name given to with() has to match the one that the manager is declared with above.
  bean<CarListController>("carListController")
      .with(&CarListController::model, "carIMSocketManager")
      .on(SHOW_MY_LIST_VIEW_EVENT, &CarListController::showListView);
}

}  // namespace velmora

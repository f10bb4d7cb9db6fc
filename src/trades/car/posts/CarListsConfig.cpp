#include "car/CarStartConfig.h"
#include "car/posts/CarIMSocketManager.h"
#include "car/posts/CarListView.h"

namespace velmora {
namespace {

class CarListController : public ScreenController {
 public:
  void showListView() {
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
      .on(CarPostEvent::JINGZHUN_STATUS_CHANGED, &CarIMSocketManager::promotionTold);
  bean<CarListController>("carListController")
      .with(&CarListController::model, "carIMSocketManager")
      .on(SHOW_MY_LIST_VIEW_EVENT, &CarListController::showListView)
      .on(BACK_TO_LIST_FROM_DETAILVIEW)
      .on(PUSH_STATUS_CHANGED)
      .on(CarPostEvent::JINGZHUN_STATUS_CHANGED)
      .on(CarPostEvent::POST_TAKEN)
      .on(TITLE_CHANGED)
      .on(POST_DELETED);
}

}  // namespace velmora

/*
 * Registers the model of the merchant's own posts and the controller that opens their screen, and
 * ties both to events: a taken car post makes the model update the lists, and a request for the
 * post list opens a HouseListView.
 */
#include "events/CarPostEvent.h"
#include "events/PostingEvents.h"
#include "posting/PostingConfig.h"
#include "posting/myposts/HouseListView.h"
#include "posting/myposts/OwnPostsModel.h"

namespace velmora {
namespace {

class HouseListViewController : public ScreenController {
 public:
  void showHouseListView(const std::shared_ptr<VipBrokerData>& channel, std::optional<int> /*tab*/, std::optional<bool>,
                         const std::optional<std::shared_ptr<PostLstData>>&, std::optional<int> houseUserType) {
    // Without a `houseUserType` in the event, the screen works with type 1.
    open<HouseListView>(channel, houseUserType.value_or(1));
  }
};

}  // namespace

void PostingConfig::declareOwnPosts() {
  bean<OwnPostsModel>("ownPostsModel")
      .with(&OwnPostsModel::userInfo, "userInfo")
      .with(&OwnPostsModel::vipUserInfo, "vipUserInfo")
      .with(&OwnPostsModel::vipBrokerManager, "vipBrokerManager")
      .on(CarPostEvent::POST_TAKEN, &OwnPostsModel::updateListView);
  // The model is looked up by its bean name, which must stay the same as in the declaration above.
  bean<HouseListViewController>("houseListViewController")
      .with(&ScreenController::model, "ownPostsModel")
      .on(IMEvent::SHOW_POST_LIST_VIEW, &HouseListViewController::showHouseListView);
}

}  // namespace velmora

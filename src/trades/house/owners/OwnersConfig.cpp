/*
 * Declares the model and the controller for owners' listings and connects the controller to the
 * events that open its screens. The list opens on its own event or after a click on a matching
 * push message, and the detail screen opens for the listing that its event carries.
 */
#include "events/NotificationEvents.h"
#include "house/HouseStartConfig.h"
#include "house/owners/QFYHouseDetailView.h"
#include "house/owners/QFYHouseListView.h"
#include "screens/ScreenOpener.h"

namespace velmora {
namespace {

class QFYHouseListViewController : public ScreenOpener {
 public:
  void checkMiPush(const QString& source, const QString& type) {
    // Both values must match; a click on any other message is ignored here.
    if (source == "mipush" && type == "fc_qfy") openAnew<QFYHouseListView>();
  }
};

}  // namespace

void HouseStartConfig::declareOwners() {
  using Controller = QFYHouseListViewController;
  bean<QFYHouseListDataModel>("qfyHouseListDataModel");
  bean<Controller>("qfyHouseListViewController")
      .with(&Controller::model, "qfyHouseListDataModel")
      .on(HouseEvent::SHOW_QFY_HOUSE_LIST_VIEW, &Controller::openAnew<QFYHouseListView>)
      .on(HouseEvent::SHOW_QFY_HOUSE_DETAIL_VIEW, &Controller::open<QFYHouseDetailView, HousePtr>)
      .on(IMEvent::MIPUSH_CLICK, &Controller::checkMiPush);
}

}  // namespace velmora

/*
 * Registers the desk's view class and its controller, and connects the controller to the events
 * that renew the desk.
 */
#include "car/CarStartConfig.h"
#include "car/desk/CarWorkbenchControl.h"
#include "contacts/ContactEvents.h"
#include "events/NewDay.h"
#include "ui/core/ViewClass.h"

namespace velmora {

void CarStartConfig::declareDesk() {
  ViewClass::registerName("CarWorkbench", ViewClass::of<CarWorkbench>());
  // A new day runs the same method as the tab's event, so the visit count and the post counts are
  // both requested again. A taken post needs only the post counts.
  bean<CarWorkbenchControl>("carWorkbenchControl")
      .with(&CarWorkbenchControl::userInfo, "userInfo")
      .with(&CarWorkbenchControl::userInfoManager, "userInfoManager")
      .with(&CarWorkbenchControl::vipBrokerManager, "vipBrokerManager")
      .with(&CarWorkbenchControl::carIMSocketManager, "carIMSocketManager")
      .on(CarWorkbenchEvent::SHOW_CAR_DEST_TAB, &CarWorkbenchControl::showCarDeskView)
      .on(NEW_DAY, &CarWorkbenchControl::showCarDeskView)
      .on(CarPostEvent::POST_TAKEN, &CarWorkbenchControl::getInfoCount)
      .on(IMEvent::USER_STATUS_CHANGE, &CarWorkbenchControl::statusImgJudge);
}

}  // namespace velmora

/*
 * Declares the controller of the desk, with the objects it works on and the events that it
 * answers, from opening the tab to the start of a new day.
 */
#include "contacts/ContactEvents.h"
#include "events/MainScreenEvents.h"
#include "events/NewDay.h"
#include "house/HouseStartConfig.h"
#include "house/desk/HouseDeskViewController.h"
#include "ui/core/ViewClass.h"

namespace velmora {

void HouseStartConfig::declareDesk() {
  // Registers the view under a text name, which must stay the same for whoever looks it up by that
  // name.
  ViewClass::registerName("HouseDeskView", ViewClass::of<HouseDeskView>());
  // Each string names the bean that fills the field before it, so rename both together.
  bean<HouseDeskViewController>("houseDeskViewController")
      .with(&HouseDeskViewController::userInfo, "userInfo")
      .with(&HouseDeskViewController::vipUserInfo, "vipUserInfo")
      .with(&HouseDeskViewController::userInfoManager, "userInfoManager")
      .with(&HouseDeskViewController::vipBrokerManager, "vipBrokerManager")
      .with(&HouseDeskViewController::checkInOffer, "checkInOffer")
      .with(&HouseDeskViewController::qfyHouseListDataModel, "qfyHouseListDataModel")
      .on(IMEvent::SHOW_DESK_TAB, &HouseDeskViewController::showDeskView)
      .on(NEW_DAY, &HouseDeskViewController::beginDay)
      .on(MemberPostChange::ENDED, &HouseDeskViewController::follow)
      .on(IMEvent::USER_STATUS_CHANGE, &HouseDeskViewController::statusImgJudge);
}

}  // namespace velmora

/*
 * Registers the desk screen by name, and its controller under the id that the screen passes to
 * setControllerId(), together with the three models that the controller hands requests to.
 */
#include "shenghuo/ShenghuoConfig.h"
#include "shenghuo/desk/DeskViewController.h"
#include "shenghuo/desk/Deskview.h"
#include "ui/core/ViewClass.h"

namespace velmora {

void ShenghuoConfig::declareDesk() {
  ViewClass::registerName("Deskview", ViewClass::of<Deskview>());
  bean<DeskViewController>(Deskview::CONTROLLER)
      .with(&DeskViewController::model, "appointmentModel")
      .with(&DeskViewController::commentListModel, "commentListModel")
      .with(&DeskViewController::recentMessageListModel, "recentMessageListModel");
}

}  // namespace velmora

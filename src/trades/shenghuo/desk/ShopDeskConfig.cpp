#include "events/IMEvent.h"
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
      .with(&DeskViewController::recentMessageListModel, "recentMessageListModel")
      .on(IMEvent::SHOW_SH_DESK_TAB)
      .on(SHEvent::APPOINTMENT_DECIDED)
      .on(IMEvent::MAININTERFACE_ACTIVE)
      .on(IMEvent::MIPUSH_CLICK)
      .on(ChatListEvent::RECEIVE_ZP_NEW_MESSAGE)
      .on(IMEvent::USER_STATUS_CHANGE)
      .on(CommentEvent::LAST_COMMENT_REVICED);
}

}  // namespace velmora

/*
 * Wires up the screens for a shop's posts: one view class is registered by name, one controller is
 * given the model, and another opens the detail view with the post that its event carries.
 */
#include "shenghuo/ShenghuoConfig.h"
#include "shenghuo/posts/ManagermentView.h"
#include "ui/core/ViewClass.h"

namespace velmora {

void ShenghuoConfig::declarePosts() {
  ViewClass::registerName("ManagermentView", ViewClass::of<ManagermentView>());
  bean<ManagementInfoModel>("managementModel");
  bean<ScreenController>(ManagermentView::CONTROLLER).with(&ScreenController::model, "managementModel");
  bean<ScreenController>("shmanagermentDetailViewController")
      .on(SHEvent::SHOW_MANAGEMENT_DETAIL_VIEW, &ScreenController::open<ManagermentDetailView, ShopPostPtr>);
}

}  // namespace velmora

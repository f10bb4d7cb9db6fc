/*
 * Registers the model and the screen of a listing's details, and connects them through events: the
 * model hears that a change has ended and broadcasts its success, which is among the screen's
 * events.
 */
#include "events/IMEvent.h"
#include "house/HouseStartConfig.h"
#include "house/detail/EstateDetailModel.h"
#include "house/detail/EstateDetailView.h"

namespace velmora {

void HouseStartConfig::declareDetail() {
  bean<EstateDetailModel>("estateDetailModel")
      .with(&EstateDetailModel::userInfo, "userInfo")
      .with(&EstateDetailModel::vipUserInfo, "vipUserInfo")
      .with(&EstateDetailModel::estateAuctionService, "estateAuctionService")
      .with(&EstateDetailModel::memberPosts, "memberPosts")
      .on(MemberPostChange::ENDED, &EstateDetailModel::changeEnded);
  // Only the first event names a handler, which opens the screen for a listing and its category.
  bean<ScreenController>("estateDetailViewController")
      .with(&ScreenController::model, "estateDetailModel")
      .on(IMEvent::SHOW_ESTATE_DETAIL_VIEW,
          &ScreenController::open<EstateDetailView, std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>)
      .on(IMEvent::REFRESH_ESTATE_DETAIL_VIEW)
      .on(EstateAuctionEvent::HANDLE_AUCTION_OPERATION_DATA)
      .on(IMEvent::POST_STATUS_CHANGE_SUCCESS);
}

}  // namespace velmora

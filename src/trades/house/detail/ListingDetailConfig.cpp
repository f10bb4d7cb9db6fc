/*
 * Registers the model and the controller of the detail screen, with the objects they need and the
 * events that reach them.
 */
#include "house/HouseStartConfig.h"
#include "house/ListingEvents.h"
#include "house/detail/EstateDetailView.h"
#include "house/detail/ListingDetailModel.h"

namespace velmora {

void HouseStartConfig::declareDetail() {
  bean<ListingDetailModel>("listingDetailModel")
      .with(&ListingDetailModel::userInfo, "userInfo")
      .with(&ListingDetailModel::vipUserInfo, "vipUserInfo")
      .with(&ListingDetailModel::estateAuctionService, "estateAuctionService")
      .with(&ListingDetailModel::memberPosts, "memberPosts")
      .on(MemberPostChange::ENDED, &ListingDetailModel::changeEnded);
  // The types after EstateDetailView repeat its constructor's parameters in their order, so a
  // change to that constructor must be made here too.
  bean<ScreenController>("estateDetailViewController")
      .with(&ScreenController::model, "listingDetailModel")
      .on(IMEvent::SHOW_ESTATE_DETAIL_VIEW,
          &ScreenController::open<EstateDetailView, std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>);
}

}  // namespace velmora

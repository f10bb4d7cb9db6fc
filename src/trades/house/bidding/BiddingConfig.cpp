/*
 * Registers the bidding service and the controller that opens the bidding screen on its event, and
 * connects the district picker to the service.
 */
#include "house/HouseStartConfig.h"
#include "house/ListingEvents.h"
#include "house/bidding/AuctionStageView.h"
#include "ui/widgets/DualSpinnerComponent.h"

namespace velmora {

void HouseStartConfig::declareBidding() {
  bean<EstateAuctionService>("estateAuctionService");
  bean<ScreenController>("auctionStageViewController")
      .with(&ScreenController::model, "estateAuctionService")
      .on(IMEvent::SHOW_ESTATE_AUCTION_STAGE_VIEW,
          &ScreenController::open<AuctionStageView, std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>);
  // The service is looked up by name at each call, so the picker keeps no reference to it.
  DualSpinnerComponentController::sources().bidding = [](const auto&... asked) {
    Framework::getInstance().bean<EstateAuctionService>("estateAuctionService")->zonesOfDistrict(asked...);
  };
}

}  // namespace velmora

// The owners' listings, and the bidding for a top place.
#include "house/owners/Owners.h"
#include "Gallery.h"
#include "events/IMEvent.h"
#include "house/bidding/Bidding.h"
#include "model/VipBrokerData.h"

namespace velmora {
namespace {

const GalleryTour owners("owners", [](Tour& app) {
  app.logIn(demo::BROKER);
  Framework::getInstance().broadcast(HouseEvent::SHOW_QFY_HOUSE_LIST_VIEW);
  app.wait(1);
  app.keep("guide");
  app.tap(icon("guide/qfy.png"));
  app.tap(Target("赶紧抢>").nth(1));
  app.tap(Target("赶紧抢>").nth(1));
  app.tap(Target("联系业主").nth(0));
  app.wait(2);
  app.keep("open");
  app.tap("苹果社区");
  app.keep("detail");
  app.back();
  app.tap("已抢房源");
  app.keep("grabbed");
  const auto rent = std::make_shared<VipBrokerData>();
  Framework::getInstance()
      .bean<EstateAuctionService>("estateAuctionService")
      ->userAllAuctionsListRequest("8", [&](const Outcome<Bids>& bids) {
        Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_AUCTION_STAGE_VIEW, bids->at(0), rent);
      });
  app.wait(1);
  app.keep("bid");
});

}  // namespace
}  // namespace velmora

#pragma once

#include "model/VipInfo.h"
#include "mvc/BeanBase.h"
#include "services/calls/RelayCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

struct HousePostLstData;

// One row for each listing and zone in which the broker bids.
using Bids = std::vector<std::shared_ptr<HousePostLstData>>;

// Where a listing can bid anew.
struct AuctionZones {
  std::vector<DispLocal> suggestLocationsForNewAuctionArray, districtLocationsForNewAuctionArray;
};

// A bid as the bidding service knows it.
struct BidKey {
  QString category, zone, id;
  bool operator==(const BidKey&) const = default;
};

// How one bid stands today.
struct EstateAuctioinStageVO {
  QList<Money> rankArray;        // the first place first
  int currentRankPosition = -1;  // of the broker's own bid; -1 while he holds no place
  Money balance;
  qint64 auctionEndTime = 0, currentServerTime = 0;  // both by the server's clock

  bool holdsAPlace() const { return currentRankPosition >= 0; }
  Money ownPrice() const { return rankArray.value(currentRankPosition); }
  // Milliseconds until today's bidding ends.
  qint64 leftTime() const { return auctionEndTime && currentServerTime ? auctionEndTime - currentServerTime : -1; }
};

struct BidOffer {
  BidKey bid;
  QString listing;  // its title
  Money own;        // his own price, as he has seen it; 0 without a place
  Money raise;      // what he adds to that

  Money price() const { return own + raise; }
  bool operator==(const BidOffer&) const = default;
};

namespace EstateAuctionEvent {
inline constexpr ReadRequest<BidKey, EstateAuctioinStageVO> AUCTION_STAGE_INFO_BY_ID_REQUEST{
    "auctionStageInfoByIdRequest"};
// Answers the server's message, which may be empty.
inline constexpr Change<BidOffer, QString> SUMMIT_AUCTIOIN_OPERATION_REQUEST{"summitAuctioinOperationRequest", "出价"};
// An offer was taken, with that message.
inline constexpr Event<QString> HANDLE_AUCTION_OPERATION_DATA{"handleAuctionOperationData"};
}  // namespace EstateAuctionEvent

// The client of the site's bidding service. The models of the listing lists and of a listing's detail get it as the
// bean "estateAuctionService". It shows nothing by itself; a refusal carries the server's words. Categories are the
// short ones, VipBrokerData::vidAbb().
class EstateAuctionService : public AbstractLogicModel {
 public:
  EstateAuctionService();

  // The bids of one listing.
  void specificEstateListRequest(const QString& category, const QString& listing, const Reply<Bids>& reply);
  // All the broker's bids, with what the lists show of their listings as far as that can be had.
  void userAllAuctionsListRequest(const QString& category, const Reply<Bids>& reply);
  void locationsListInfoRequest(const QString& category, const QString& listing, const Reply<AuctionZones>& reply);
  // Answers the id of the new bid.
  void applyNewAuctionIdRequest(const QString& zone, const QString& listing, const Reply<QString>& reply);
  // For the district picker, which reads the page by itself.
  void zonesOfDistrict(const QString& path, const QString& parameter,
                       const std::function<void(const std::optional<QString>&)>& reply);

 private:
  void auctionStageInfoRequest(const BidKey& bid, const Reply<EstateAuctioinStageVO>& reply, qint64 deadlineMs = 0);
  void summitAuctionInfoRequest(const BidOffer& offer, const Reply<QString>& reply);
  void defineOffer();
  void describe(const Bids& bids, const Reply<Bids>& reply);
  Call post(const QString& address, const Parameters& form = {});

  RelayCalls relay_;
};

}  // namespace velmora

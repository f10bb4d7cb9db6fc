#pragma once

#include "model/VipInfo.h"
#include "mvc/BeanBase.h"
#include "services/calls/RelayCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

struct HousePostLstData;

// The broker's bids: one row for each listing and zone.
using Bids = std::vector<std::shared_ptr<HousePostLstData>>;

// The zones that the server suggests for a new bid, and the districts in which the broker can choose another zone.
struct AuctionZones {
  std::vector<DispLocal> suggestLocationsForNewAuctionArray, districtLocationsForNewAuctionArray;
};

// Identifies a bid at the bidding service.
struct BidKey {
  QString category, zone, id;
  bool operator==(const BidKey&) const = default;
};

// Today's bidding for the top places of one zone, with the broker's own place and balance.
struct EstateAuctioinStageVO {
  QList<Money> rankArray;        // prices, beginning with that of the first place
  int currentRankPosition = -1;  // index of the broker's own price; -1 if the broker holds no place
  Money balance;
  qint64 auctionEndTime = 0, currentServerTime = 0;  // milliseconds since 1970 by the server's clock; 0 if unknown

  bool holdsAPlace() const { return currentRankPosition >= 0; }
  Money ownPrice() const { return rankArray.value(currentRankPosition); }
  // Returns the milliseconds until today's bidding ends. A negative number means that it has ended or that the time is
  // unknown.
  qint64 leftTime() const { return auctionEndTime && currentServerTime ? auctionEndTime - currentServerTime : -1; }
};

struct BidOffer {
  BidKey bid;
  QString listing;  // the listing's title
  Money own;        // the broker's own price, as it was shown; 0 if the broker holds no place
  Money raise;

  Money price() const { return own + raise; }
  bool operator==(const BidOffer&) const = default;
};

namespace EstateAuctionEvent {
inline constexpr ReadRequest<BidKey, EstateAuctioinStageVO> AUCTION_STAGE_INFO_BY_ID_REQUEST{
    "auctionStageInfoByIdRequest"};
// Returns the server's message, which may be empty.
inline constexpr Change<BidOffer, QString> SUMMIT_AUCTIOIN_OPERATION_REQUEST{"summitAuctioinOperationRequest", "出价"};
// Sent when an offer has succeeded. Carries the server's message.
inline constexpr Event<QString> HANDLE_AUCTION_OPERATION_DATA{"handleAuctionOperationData"};
}  // namespace EstateAuctionEvent

// Sends requests to the site's bidding service. Pass categories in the short form that VipBrokerData::vidAbb() returns.
class EstateAuctionService : public AbstractLogicModel {
 public:
  EstateAuctionService();

  // Requests the bids for one listing.
  void specificEstateListRequest(const QString& category, const QString& listing, const Reply<Bids>& reply);
  // Requests the broker's bids in one category, with the details of their listings, such as the title. If only the
  // details cannot be read, replies with the bids alone.
  void userAllAuctionsListRequest(const QString& category, const Reply<Bids>& reply);
  void locationsListInfoRequest(const QString& category, const QString& listing, const Reply<AuctionZones>& reply);
  // Starts a new bid, and replies with its id.
  void applyNewAuctionIdRequest(const QString& zone, const QString& listing, const Reply<QString>& reply);
  // Requests data for the district picker. Replies with the text of the answer, which the picker parses; nullopt after
  // a failure.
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

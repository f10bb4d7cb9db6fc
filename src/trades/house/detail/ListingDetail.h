#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/HousePostLstData.h"
#include "model/HousePromotionData.h"
#include "model/VipUserInfo.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// The listing that a request is about. `listing` is the record that the broker has tapped in a list. So that list also
// shows what the model writes into the record, until the list is loaded again.
struct ListingSubject {
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> channelData;

  MemberPost post() const { return {listing->tid, listing->title, channelData->vid, listing}; }
  // Sends a usage report that names the category.
  void report(const char* key) const;

  bool operator==(const ListingSubject&) const = default;
};

// A mark that the broker can give a listing: genuine ("real house" in the code), or tax-free.
struct ListingMark {
  // Returns the mark that the listings of a category can have; null if there is none.
  static const ListingMark* of(const QString& category);
  // Whether the member has a category whose listings can have this mark.
  bool isOpenTo(const VipUserInfo& member) const;

  int qrnType;
  bool PostLstData::*isSet;
  QProperty<int> PostLstData::*refreshes;
  const char *caption, *setQuestion, *cancelQuestion;
  const char *setChange, *cancelChange;  // both are constants in the namespace PostLstStatusType
};

struct BidApplication {
  ListingSubject subject;
  DispLocal zone;

  QString id() const { return subject.listing->tid + '@' + QString::number(zone.displocal_id); }
  bool operator==(const BidApplication& other) const { return id() == other.id(); }
};

struct ListingPromotions {
  HousePromotionData set2topData, smarkPromotionData;
};

// Requests about one listing. If a request returns Nothing, the server's answer is written into the listing's record.
namespace ListingDetailEvent {
inline constexpr ReadRequest<ListingSubject, Nothing> GET_MARKS{"get_listing_marks"};
inline constexpr ReadRequest<ListingSubject, Nothing> GET_PUSH_STATE{"get_listing_push_state"};
// Returns nullopt if the server has no data.
inline constexpr ReadRequest<ListingSubject, std::optional<ListingPromotions>> GET_PROMOTIONS{"get_listing_promotions"};
inline constexpr ReadRequest<ListingSubject, QString> GET_PICTURE{"get_listing_picture"};

inline constexpr ReadRequest<ListingSubject, Nothing> SPECIFIC_ESTATE_AUCTIONS_REQUEST{"specificEstateAuctionsRequest"};
inline constexpr Request<ListingSubject, AuctionZones> ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST{
    "add_new_auction_suggest_location_request"};
// Returns the id of the new bid. The id and the zone are also written into the listing's record.
inline constexpr Change<BidApplication, QString> ADD_NEW_AUCTION_SUGGEST_REQUEST{"addNewAuctionSuggestRequest",
                                                                                 "竞价申请"};
}  // namespace ListingDetailEvent

}  // namespace velmora

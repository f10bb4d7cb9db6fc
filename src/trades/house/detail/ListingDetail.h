#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/HousePostLstData.h"
#include "model/HousePromotionData.h"
#include "model/VipUserInfo.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// The listing that a request is about. It is the row of the lists itself, so what the model writes there, they see.
struct ListingSubject {
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> channelData;

  MemberPost post() const { return {listing->tid, listing->title, channelData->vid, listing}; }
  // A usage report that names the category.
  void report(const char* key) const;

  bool operator==(const ListingSubject&) const = default;
};

// A mark that a listing can carry: real house, or tax-free.
struct ListingMark {
  // The one that the listings of a category can carry; null when there is none.
  static const ListingMark* of(const QString& category);
  // Whether the member has a category whose listings can carry it.
  bool isOpenTo(const VipUserInfo& member) const;

  int qrnType;
  bool PostLstData::*isSet;
  QProperty<int> PostLstData::*refreshes;
  const char *caption, *setQuestion, *cancelQuestion;
  const char *setChange, *cancelChange;  // PostLstStatusType
};

struct BidApplication {
  ListingSubject subject;
  DispLocal zone;

  // What tells it from others.
  QString id() const { return subject.listing->tid + '@' + QString::number(zone.displocal_id); }
  bool operator==(const BidApplication& other) const { return id() == other.id(); }
};

struct ListingPromotions {
  HousePromotionData set2topData, smarkPromotionData;
};

// What answers Nothing has been written into the listing. MemberPostChange says what can be done to it.
namespace ListingDetailEvent {
inline constexpr ReadRequest<ListingSubject, Nothing> GET_MARKS{"get_listing_marks"};
inline constexpr ReadRequest<ListingSubject, Nothing> GET_PUSH_STATE{"get_listing_push_state"};
// Nothing when the server has nothing to tell.
inline constexpr ReadRequest<ListingSubject, std::optional<ListingPromotions>> GET_PROMOTIONS{"get_listing_promotions"};
inline constexpr ReadRequest<ListingSubject, QString> GET_PICTURE{"get_listing_picture"};

inline constexpr ReadRequest<ListingSubject, Nothing> SPECIFIC_ESTATE_AUCTIONS_REQUEST{"specificEstateAuctionsRequest"};
inline constexpr Request<ListingSubject, AuctionZones> ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST{
    "add_new_auction_suggest_location_request"};
// Answers the id of the new bid.
inline constexpr Change<BidApplication, QString> ADD_NEW_AUCTION_SUGGEST_REQUEST{"addNewAuctionSuggestRequest",
                                                                                 "竞价申请"};
}  // namespace ListingDetailEvent

}  // namespace velmora

#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/HousePostLstData.h"
#include "model/HousePromotionData.h"
#include "model/VipUserInfo.h"
#include "services/membership/MemberPosts.h"

namespace velmora {

// The listing that a request is about. It is the row of the lists itself, so what the model writes there, they see.
struct Estate {
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> category;

  MemberPost post() const { return {listing->tid, listing->title, category->vid, listing}; }
  // A usage report that names the category.
  void report(const char* key) const;

  bool operator==(const Estate&) const = default;
};

// A mark that a listing can carry: real house, or tax-free.
struct EstateMark {
  // The one that the listings of a category can carry; null when there is none.
  static const EstateMark* of(const QString& category);
  // Whether the member has a category whose listings can carry it.
  bool isOpenTo(const VipUserInfo& member) const;

  int qrnType;
  bool PostLstData::*isSet;
  QProperty<int> PostLstData::*refreshes;
  const char *caption, *setQuestion, *cancelQuestion;
  const char *setChange, *cancelChange;  // PostLstStatusType
};

struct BidApplication {
  Estate estate;
  DispLocal zone;

  // What tells it from others.
  QString id() const { return estate.listing->tid + '@' + QString::number(zone.displocal_id); }
  bool operator==(const BidApplication& other) const { return id() == other.id(); }
};

struct EstatePromotions {
  HousePromotionData top, smart;
};

// What answers Nothing has been written into the listing. MemberPostChange says what can be done to it.
namespace EstateDetailEvent {
inline constexpr ReadRequest<Estate, Nothing> GET_MARKS{"get_estate_marks"};
inline constexpr ReadRequest<Estate, Nothing> GET_PUSH_STATE{"get_estate_push_state"};
// Nothing when the server has nothing to tell.
inline constexpr ReadRequest<Estate, std::optional<EstatePromotions>> GET_PROMOTIONS{"get_estate_promotions"};
inline constexpr ReadRequest<Estate, QString> GET_PICTURE{"get_estate_picture"};

inline constexpr ReadRequest<Estate, Nothing> SPECIFIC_ESTATE_AUCTIONS_REQUEST{"specificEstateAuctionsRequest"};
inline constexpr ReadRequest<Estate, AuctionZones> ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST{
    "add_new_auction_suggest_location_request"};
// Answers the id of the new bid.
inline constexpr Change<BidApplication, QString> ADD_NEW_AUCTION_SUGGEST_REQUEST{"addNewAuctionSuggestRequest",
                                                                                 "竞价申请"};
}  // namespace EstateDetailEvent

}  // namespace velmora

#pragma once

#include "house/bidding/Bidding.h"
#include "house/listings/HousePostLstData.h"
#include "model/HousePromotionData.h"
#include "model/VipUserInfo.h"

namespace velmora {

// The listing that a request is about. It is the row of the lists itself, so what the model writes there, they see.
struct Estate {
  std::shared_ptr<HousePostLstData> listing;
  std::shared_ptr<VipBrokerData> category;

  // A usage report that names the category, and the result if there is one.
  void report(const char* key, std::optional<bool> succeeded = {}) const;
};

// A mark that a listing can carry: real house, or tax-free.
struct EstateMark {
  // The one that the listings of a category can carry; null when there is none.
  static const EstateMark* of(const VipBrokerData& category);
  // Whether the member has a category whose listings can carry it.
  bool isOpenTo(const VipUserInfo& member) const;

  int qrnType;
  bool PostLstData::*isSet;
  const char *caption, *setQuestion, *cancelQuestion;
  const char *setChange, *cancelChange;  // PostLstStatusType
};

struct EstatePush {
  Estate estate;
  int days = 0;
};

struct EstateMarking {
  Estate estate;
  bool on = false;
};

struct BidApplication {
  Estate estate;
  DispLocal zone;
};

struct EstatePromotions {
  HousePromotionData top, smart;
};

// What answers Nothing has been written into the listing. The writes answer the server's words.
namespace EstateDetailEvent {
inline constexpr ReadRequest<Estate, Nothing> GET_MARKS{"get_estate_marks"};
inline constexpr ReadRequest<Estate, Nothing> GET_PUSH_STATE{"get_estate_push_state"};
// Nothing when the server has nothing to tell.
inline constexpr ReadRequest<Estate, std::optional<EstatePromotions>> GET_PROMOTIONS{"get_estate_promotions"};
inline constexpr ReadRequest<Estate, QString> GET_PICTURE{"get_estate_picture"};
inline constexpr Request<Estate, QString> REFRESH{"refresh_estate"};
inline constexpr Request<EstatePush, QString> PUSH{"push_estate"};
inline constexpr Request<Estate, QString> CANCEL_PUSH{"cancel_estate_push"};
inline constexpr Request<EstateMarking, QString> MARK{"mark_estate"};
inline constexpr Request<Estate, QString> DELETE{"delete_estate"};

inline constexpr ReadRequest<Estate, Nothing> SPECIFIC_ESTATE_AUCTIONS_REQUEST{"specificEstateAuctionsRequest"};
inline constexpr ReadRequest<Estate, AuctionZones> ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST{
    "add_new_auction_suggest_location_request"};
inline constexpr Request<BidApplication> ADD_NEW_AUCTION_SUGGEST_REQUEST{"addNewAuctionSuggestRequest"};
}  // namespace EstateDetailEvent

}  // namespace velmora

#pragma once

#include "chat/cards/Concession.h"
#include "model/ClientRecommendData.h"
#include "screens/Page.h"

namespace velmora {

// One of the broker's listings, as it is offered for a recommended customer.
struct ZNTJHouseListData : IntegrityHouseListData {
  QString cateID;          // that the customer looks in
  bool isRenting = false;  // a member's rental: its fee can be lowered
  int concession = Concession::NOT_CHOSEN;
};

// Which listings are wanted, and what stands in for what they do not tell.
struct ListingWish {
  QString catentryId;
  QString price;
  QString area = {};  // in place of their own
};

// The broker's answer to a recommended customer.
struct ListingOffer {
  QString uid;
  qint64 time;  // of the recommendation
  std::shared_ptr<ZNTJHouseListData> listing;
  QString words;
  QString houseType = {}, wish = {};  // what he looks for, to begin the chat with
  bool operator==(const ListingOffer&) const = default;
};

namespace ChatListEvent {
inline constexpr int ANSWER_TIMEOUT_MS = 20'000;

inline constexpr PageRequest<ZNTJHouseListData, ListingWish> GET_POST_LIST{"get_post_list", ANSWER_TIMEOUT_MS};
// Both mark the recommendation as answered: when the chat that sends the offer has opened, and when the site took it.
inline constexpr Request<ListingOffer> OFFER_IN_CHAT{"offer_in_chat"};
inline constexpr Request<ListingOffer> SEND_RECOMMEND{"send_recommend", ANSWER_TIMEOUT_MS};
}  // namespace ChatListEvent

}  // namespace velmora

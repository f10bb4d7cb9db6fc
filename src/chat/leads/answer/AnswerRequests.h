#pragma once

#include "chat/cards/Concession.h"
#include "model/ClientRecommendData.h"
#include "screens/Page.h"

namespace velmora {

// One of the broker's listings that can be offered to a recommended customer.
struct ZNTJHouseListData : IntegrityHouseListData {
  QString cateID;  // the category in which the customer is looking
  // Whether this is a rental of a broker with a membership. Only then does its row offer a discount on the agent's fee.
  bool isRenting = false;
  int concession = Concession::NOT_CHOSEN;
};

// The category of the wanted listings, and the price to show for listings that have none.
struct ListingWish {
  QString catentryId;
  QString price;
  QString area = {};  // if not empty, shown instead of a listing's own area
};

// The broker's answer to a recommended customer: a listing, and a text.
struct ListingOffer {
  QString uid;
  qint64 time;  // when the recommendation arrived, which identifies it
  std::shared_ptr<ZNTJHouseListData> listing;
  QString words;
  QString houseType = {}, wish = {};  // what the customer is looking for, shown first in the chat
  bool operator==(const ListingOffer&) const = default;
};

namespace ChatListEvent {
inline constexpr int ANSWER_TIMEOUT_MS = 20'000;

inline constexpr PageRequest<ZNTJHouseListData, ListingWish> GET_POST_LIST{"get_post_list", ANSWER_TIMEOUT_MS};
// Both offer a listing to a customer whom the site has recommended: OFFER_IN_CHAT as a card in a chat, SEND_RECOMMEND
// through the site. Once the server has accepted the listing, the recommended customer is marked as answered.
// OFFER_IN_CHAT succeeds before that, as soon as the chat has opened.
inline constexpr Request<ListingOffer> OFFER_IN_CHAT{"offer_in_chat"};
inline constexpr Request<ListingOffer> SEND_RECOMMEND{"send_recommend", ANSWER_TIMEOUT_MS};
}  // namespace ChatListEvent

}  // namespace velmora

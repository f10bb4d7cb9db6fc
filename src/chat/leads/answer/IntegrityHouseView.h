#pragma once

#include "chat/leads/answer/ListingOfferScreen.h"

namespace velmora {

// Answers a recommended customer without a chat: the site hands him the listing as a recommended post.
// Nothing opens it yet.
class IntegrityHouseView : public ListingOfferScreen {
 public:
  static constexpr qint64 CLOSING_MS = 3000;  // after the site has taken it

  explicit IntegrityHouseView(const std::shared_ptr<ClientRecommendListData>& customer);

 private:
  void send(const Listing& listing, const QString& words) override;

  const std::shared_ptr<ClientRecommendListData> customer_;
  Timer closing_;
};

}  // namespace velmora

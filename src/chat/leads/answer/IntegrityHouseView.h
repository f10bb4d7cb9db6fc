#pragma once

#include "chat/leads/answer/ListingOfferScreen.h"

namespace velmora {

// Offers a listing to a recommended customer through the site, not in a chat: the site shows it as a recommended post.
// Nothing in the app opens this screen yet.
class IntegrityHouseView : public ListingOfferScreen {
 public:
  static constexpr qint64 CLOSING_MS = 3000;  // how long the screen stays open after the site has accepted the offer

  explicit IntegrityHouseView(const std::shared_ptr<ClientRecommendListData>& customer);

 private:
  void send(const Listing& listing, const QString& words) override;

  const std::shared_ptr<ClientRecommendListData> customer_;
  Timer closing_;
};

}  // namespace velmora

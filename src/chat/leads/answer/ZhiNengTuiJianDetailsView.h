#pragma once

#include "chat/leads/answer/ListingOfferScreen.h"
#include "chat/leads/recommended/ZNTJListData.h"
#include "screens/ScreenOpener.h"

namespace velmora {

// Shows what a recommended customer is looking for. Below that, the broker can select a listing to send in a chat,
// unless the recommendation was already answered or had expired when the screen was opened. If it expires later, the
// listings stay at least until midnight.
class ZhiNengTuiJianDetailsView : public ListingOfferScreen {
 public:
  explicit ZhiNengTuiJianDetailsView(const std::shared_ptr<ZNTJListData>& customer);

 private:
  std::shared_ptr<Label> addWish(const QString& status, const Style& statusStyle);
  void showExpired(Label& status);
  void findContact(int triesLeft);
  void send(const Listing& listing, const QString& words) override;

  const std::shared_ptr<ZNTJListData> infoData_;
  // Whether a failed send() has already told the broker that the contact is missing.
  bool isTold_ = false;
};

class ZhiNengTuiJianDetailsController : public ScreenOpener {
 public:
  void showZNTJDetailsView(const std::shared_ptr<ZNTJListData>& customer);
};

}  // namespace velmora

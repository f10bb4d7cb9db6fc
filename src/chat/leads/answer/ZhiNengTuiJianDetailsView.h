#pragma once

#include "chat/leads/answer/ListingOfferScreen.h"
#include "chat/leads/recommended/ZNTJListData.h"
#include "screens/ScreenOpener.h"

namespace velmora {

// What a recommended customer wants, as if he had written it. While he can be answered, the broker picks a listing, and
// the chat that sends it takes the place of this screen. Who was in time when it opened stays so for that day.
class ZhiNengTuiJianDetailsView : public ListingOfferScreen {
 public:
  explicit ZhiNengTuiJianDetailsView(const std::shared_ptr<ZNTJListData>& customer);

 private:
  std::shared_ptr<Label> addWish(const QString& status, const Style& statusStyle);
  void showExpired(Label& status);
  void findContact(int triesLeft);
  void send(const Listing& listing, const QString& words) override;

  const std::shared_ptr<ZNTJListData> infoData_;
  bool isTold_ = false;  // that without the contact nothing can be sent
};

class ZhiNengTuiJianDetailsController : public ScreenOpener {
 public:
  void showZNTJDetailsView(const std::shared_ptr<ZNTJListData>& customer);
};

}  // namespace velmora

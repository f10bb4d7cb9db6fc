#pragma once

#include "house/bidding/Bidding.h"
#include "screens/Screen.h"

namespace velmora {

class CirecleIndexAndLableRenderer;
class TextInput;
struct VipBrokerData;

// Where the broker bids for a top place of one listing in one zone. What he types is added to his own price, so nothing
// is sent while that price is being read.
class AuctionStageView : public Screen {
 public:
  AuctionStageView(const std::shared_ptr<HousePostLstData>& bid, const std::shared_ptr<VipBrokerData>& channelData);

  void leave() override;

  // In the largest unit that it fills: "59秒", "1分", "3小时".
  static QString getShowTimeStr(qint64 seconds);

 private:
  void addRanking(VGroup& card);
  void addOffer(VGroup& card);
  void addWaitingHint();

  void refreshClickHandler();
  void onCookie(EventObject&);
  void loadAnew();
  void loadStage();
  void updateDisplay(const EstateAuctioinStageVO& stage);
  void showTimeLeft();
  void showStage(bool isKnown);
  void sendPriceHandler();
  void report(const char* key) const;

  const std::shared_ptr<HousePostLstData> bid_;
  const std::shared_ptr<VipBrokerData> channelData_;
  const BidKey key_;
  std::optional<EstateAuctioinStageVO> stage_;  // nothing while it is being read
  QString prefill_;                             // his own price and "+"
  qint64 endsAt_ = 0;                           // by Clock::now(): the ticks stand still while the device sleeps
  Timer countdown_;

  std::shared_ptr<VGroup> stageinfogroup, waitinghint;
  std::vector<std::shared_ptr<CirecleIndexAndLableRenderer>> ranking;
  std::shared_ptr<Label> auctionDescription, balanceLabel, buytypelabel;
  std::shared_ptr<TextInput> priceInput;
};

}  // namespace velmora

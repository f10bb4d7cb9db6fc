#pragma once

#include "house/bidding/Bidding.h"
#include "screens/Screen.h"

namespace velmora {

class CirecleIndexAndLableRenderer;
class TextInput;
struct VipBrokerData;

// The screen on which the broker bids for one of the top places in a zone. The winning listings are shown first on the
// next day.
class AuctionStageView : public Screen {
 public:
  AuctionStageView(const std::shared_ptr<HousePostLstData>& bid, const std::shared_ptr<VipBrokerData>& channelData);

  void leave() override;

  // Returns the time in the largest unit that it fills, such as "59秒", "1分" or "3小时".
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
  // Nullopt while it is being read or if that has failed. No offer can be sent then, since the typed amount is added to
  // the broker's own price.
  std::optional<EstateAuctioinStageVO> stage_;
  // The text that the app has put into the input: the broker's own price and a plus sign, such as "12+". The broker
  // types the amount to add behind it. Empty if the broker holds no place in the ranking.
  QString prefill_;
  // When today's bidding ends. A Clock::now() time, since Clock::ticks() stops while the device sleeps.
  qint64 endsAt_ = 0;
  Timer countdown_;

  std::shared_ptr<VGroup> stageinfogroup, waitinghint;
  std::vector<std::shared_ptr<CirecleIndexAndLableRenderer>> ranking;
  std::shared_ptr<Label> auctionDescription, balanceLabel, buytypelabel;
  std::shared_ptr<TextInput> priceInput;
};

}  // namespace velmora

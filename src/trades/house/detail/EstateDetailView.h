#pragma once

#include "events/BusinessPayEvent.h"
#include "house/detail/ListingDetail.h"
#include "screens/detail/PostDetailScreen.h"

namespace velmora {

// One of the broker's listings: how it is pushed, marked and promoted, where it bids, and what can be done about that.
// It shows what the listing holds; only a switch that waits for the broker's word, or the server's, is ahead of it.
class EstateDetailView : public PostDetailScreen {
 public:
  EstateDetailView(const std::shared_ptr<HousePostLstData>& listing, const std::shared_ptr<VipBrokerData>& channelData);

 private:
  HousePostLstData& listing() const { return *subject_.listing; }

  void addSwitches();
  void addEntries();
  void fill();
  void fillBids();
  void showPromotions(const ListingPromotions& promotions);

  void refreshView();
  void readState(const std::function<void(const Failure&)>& withoutPromotions);
  void askBids();
  void askPushState();
  void onChanged(const HousePostLstData& changed, const QString& change);

  void openPage() override;
  void refresh();
  void switchPush(bool on);
  void switchMark(bool on);
  void remove();
  void openPromotion(const BusinessPayEvent::ShowPromotion& show, const HousePromotionData& state,
                     const char* reportKey);
  void share();
  void openBid(const std::shared_ptr<HousePostLstData>& bid);
  void applyForBid();

  // The switch stands as it is wanted, until the pop-up closes or the merchant reads how it ended.
  void hold(DetailSwitchRow& row, bool on);
  void release();
  template <class Asked>
  void askFor(DetailSwitchRow& row, bool on, const Change<Asked, QString>& change, const Asked& asked);
  void onPopUpClosed(EventObject&);

  const ListingSubject subject_;
  const std::shared_ptr<VipUserInfo> member_;
  ListingPromotions promotions_;
  QString postPicUrl;  // for sharing
  DetailSwitchRow* currentProcessingToggleSwitch_ = nullptr;

  std::shared_ptr<DetailSwitchRow> pushToggleGroup, markGroup;  // the second only where a mark can be set
  std::shared_ptr<DetailRow> refreshGroup;
  std::shared_ptr<DetailEntryRow> set2top, smartPromotion;
  std::shared_ptr<VGroup> bids_;
};

}  // namespace velmora

#pragma once

#include "events/BusinessPayEvent.h"
#include "house/detail/ListingDetail.h"
#include "screens/detail/PostDetailScreen.h"

namespace velmora {

// The detail screen of one of the broker's listings. The broker can push, refresh, mark, promote and delete it here.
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

  // hold() keeps a tapped switch in its new position until the change has ended or was cancelled. release() then shows
  // the listing's actual state again.
  void hold(DetailSwitchRow& row, bool on);
  void release();
  template <class Asked>
  void askFor(DetailSwitchRow& row, bool on, const Change<Asked, QString>& change, const Asked& asked);
  void onPopUpClosed(EventObject&);

  const ListingSubject subject_;
  const std::shared_ptr<VipUserInfo> member_;
  ListingPromotions promotions_;
  QString postPicUrl;  // the address of the listing's picture, for sharing
  DetailSwitchRow* currentProcessingToggleSwitch_ = nullptr;

  // markGroup is the switch that marks the listing as genuine ("real house") or tax-free. It is null if the category
  // has no such mark, or the broker's membership does not include it.
  std::shared_ptr<DetailSwitchRow> pushToggleGroup, markGroup;
  std::shared_ptr<DetailRow> refreshGroup;
  std::shared_ptr<DetailEntryRow> set2top, smartPromotion;
  std::shared_ptr<VGroup> bids_;
};

}  // namespace velmora

#pragma once

#include "house/desk/HouseDeskRows.h"
#include "house/listings/ListingPanel.h"
#include "house/listings/ListingTools.h"
#include "screens/Screen.h"
#include "screens/TabStrip.h"

namespace velmora {

// A member's listings in one channel, on tabs: the stock, the pushed ones, those with the family's mark if it has one,
// and the promoted ones, which a filter narrows. Batch mode and the search belong to the screen and outlast a change
// of tab; the ticks belong to each list.
class VipHouseListView : public Screen {
 public:
  static constexpr ListingFamily FAMILY{.searchesPromotions = true};

  VipHouseListView(std::shared_ptr<VipBrokerData> channelData, bool hasMark, int openTabIndex,
                   const ListingFamily& family = FAMILY);

 private:
  void addHeaderButtons();
  void addTools();
  void addLayers();
  std::shared_ptr<ListingPanel> addPanel(const ListingKind& kind);
  template <class Asked, class Amount, class Left>
  void fetch(const ReadRequest<Asked, Amount>& request, const Asked& data, Left& left);
  void askQuotas();
  void askBalance();

  void tabChangeHandler(int index);
  void changeCurrentPromotion(const ListingKind& kind);
  void showCurrent();
  bool isOnPromotions() const { return tabSelectIndex_ + 1 == panels_.size(); }
  ListingPanel& current() const { return *panels_[tabSelectIndex_]; }
  void setTitle(const ListingKind& kind);
  void update();

  void onRightTopBtnClick();
  void searchInputChangeHandler(const QString& text);
  void setBatchStatus(bool on);
  void runBatch(int days = 0);
  void vipHouseListItemClickHandler(const Listing& listing);
  void postStatusChangeSuccess(const Listing& listing, const QString& change);

  const ListingFamily& family_;
  const std::shared_ptr<VipBrokerData> channelData_;
  const HouseKind& house_;                             // the desk tells its quotas, too
  std::vector<std::shared_ptr<ListingPanel>> panels_;  // by tab
  size_t tabSelectIndex_ = 0;
  bool isBatchStatus_ = false, isSearchFocus_ = false;
  std::optional<Money> promotionBalance_;
  // The listings that went from here to a detail or a batch, and may have left all lists since.
  QSet<QString> handedOut_;

  std::shared_ptr<Button> rightTopBtn_, tipBnt_;
  std::shared_ptr<TabStrip> tabBar_;
  std::shared_ptr<ListingTools> tools_;
  std::shared_ptr<Group> lists_;
};

// That of homes for rent, with a tab for the real houses.
class ZFVipHouseListView : public VipHouseListView {
 public:
  static constexpr ListingFamily FAMILY{.marked = &HouseVipProductType::HOUSELIST_REALHOUSE};

  ZFVipHouseListView(const std::shared_ptr<VipBrokerData>& channelData, bool hasMark, int openTabIndex)
      : VipHouseListView(channelData, hasMark, openTabIndex, FAMILY) {}
};

// That of second-hand homes, with a tab for the tax-free ones.
class ESFVipHouseListView : public VipHouseListView {
 public:
  static constexpr ListingFamily FAMILY{.marked = &HouseVipProductType::HOUSELIST_TAXFREE, .pushed = "条信息推送成功"};

  ESFVipHouseListView(const std::shared_ptr<VipBrokerData>& channelData, bool hasMark, int openTabIndex)
      : VipHouseListView(channelData, hasMark, openTabIndex, FAMILY) {}
};

}  // namespace velmora

#pragma once

#include "house/desk/HouseDeskRows.h"
#include "house/listings/ListingPanel.h"
#include "house/listings/ListingTools.h"
#include "screens/Screen.h"
#include "screens/TabStrip.h"

namespace velmora {

// The screen with the listings of a broker with a paid membership, in one category. Its tabs show:
// - all listings (the stock)
// - the pushed ones, which the site's lists show for some days
// - in some categories, those with a mark, such as tax-free homes
// - those with a paid promotion, such as a place at the top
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
  // The kind of house in this category. Its members pushesLeft and refreshesLeft point to the category's quotas in
  // WorkBenchData.
  const HouseKind& house_;
  std::vector<std::shared_ptr<ListingPanel>> panels_;  // one for each tab
  size_t tabSelectIndex_ = 0;
  bool isBatchStatus_ = false, isSearchFocus_ = false;
  std::optional<Money> promotionBalance_;
  // Ids of the listings that the merchant has opened here or put into a batch. When one of these listings changes, the
  // tabs are updated, even if the listing is in none of them any more.
  QSet<QString> handedOut_;

  std::shared_ptr<Button> rightTopBtn_, tipBnt_;
  std::shared_ptr<TabStrip> tabBar_;
  std::shared_ptr<ListingTools> tools_;
  std::shared_ptr<Group> lists_;
};

// The screen for homes for rent, with a tab for those that the broker has marked as genuine ("real house").
class ZFVipHouseListView : public VipHouseListView {
 public:
  static constexpr ListingFamily FAMILY{.marked = &HouseVipProductType::HOUSELIST_REALHOUSE};

  ZFVipHouseListView(const std::shared_ptr<VipBrokerData>& channelData, bool hasMark, int openTabIndex)
      : VipHouseListView(channelData, hasMark, openTabIndex, FAMILY) {}
};

// The screen for second-hand homes, with a tab for the tax-free ones.
class ESFVipHouseListView : public VipHouseListView {
 public:
  static constexpr ListingFamily FAMILY{.marked = &HouseVipProductType::HOUSELIST_TAXFREE, .pushed = "条信息推送成功"};

  ESFVipHouseListView(const std::shared_ptr<VipBrokerData>& channelData, bool hasMark, int openTabIndex)
      : VipHouseListView(channelData, hasMark, openTabIndex, FAMILY) {}
};

}  // namespace velmora

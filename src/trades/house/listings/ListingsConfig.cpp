/*
 * Registers the data model and the controller of the listing screens, and connects three events
 * with three view classes. They share one handler, showView(), which reports the visit, checks the
 * membership for the marked list and then opens the view.
 */
#include "house/HouseStartConfig.h"
#include "house/ListingEvents.h"
#include "house/listings/VipHouseListDataModel.h"
#include "house/listings/VipHouseListView.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

class VipHouseListViewController : public ScreenController {
 public:
  // Listings must have a static FAMILY and a constructor that takes the broker's data, whether the
  // mark is included, and the tab to open.
  template <class Listings>
  void showView(const std::shared_ptr<VipBrokerData>& channelData, const std::optional<int>& openTabIndex) {
    if (!channelData) return;
    ReportLog::report(ReportLogData::USE_VIPPOST_MANAGE, {"cid"}, {channelData->vid});
    const auto membership = framework->bean<VipUserInfo>("vipUserInfo");
    const ListingKind* marked = Listings::FAMILY.marked;
    // A family without a marked list gives false without asking the membership.
    const bool hasMark = marked && membership->checkSupportUserQRNServers(marked->mark);
    const auto screen = std::make_shared<Listings>(channelData, hasMark, openTabIndex.value_or(0));
    show(screen);
    screen->setCanShowMainMenu(true);
  }
};

}  // namespace

// Beans are linked by these names. A renamed bean must also be renamed where it is used, such as
// the model that the controller gets below.
void HouseStartConfig::declareListings() {
  using Controller = VipHouseListViewController;
  bean<VipHouseListDataModel>("vipHouseListDataModel")
      .with(&VipHouseListDataModel::vipUserInfo, "vipUserInfo")
      .with(&VipHouseListDataModel::estateAuctionService, "estateAuctionService")
      .with(&VipHouseListDataModel::memberPosts, "memberPosts");
  bean<Controller>("vipHouseListViewController")
      .with(&Controller::model, "vipHouseListDataModel")
      .on(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW, &Controller::showView<VipHouseListView>)
      .on(IMEvent::SHOW_POST_ZFVIPHOUSE_LIST_VIEW, &Controller::showView<ZFVipHouseListView>)
      .on(IMEvent::SHOW_POST_ESFVIPHOUSE_LIST_VIEW, &Controller::showView<ESFVipHouseListView>);
}

}  // namespace velmora

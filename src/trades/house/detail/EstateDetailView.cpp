#include "house/detail/EstateDetailView.h"

#include "events/NewDay.h"
#include "events/Reports.h"
#include "house/ListingEvents.h"
#include "house/Reports.h"
#include "house/detail/ZoneChoice.h"
#include "model/Config.h"
#include "model/UserInfo.h"
#include "platform/DeviceLinks.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "screens/batch/PushDays.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Ignores the failure of a request that the screen has sent automatically: the screen keeps what it shows.
void keepQuiet(const Failure&) {}

}  // namespace

EstateDetailView::EstateDetailView(const std::shared_ptr<HousePostLstData>& listing,
                                   const std::shared_ptr<VipBrokerData>& channelData)
    : PostDetailScreen("房源详情", listing->title),
      subject_{listing, channelData},
      member_(Framework::getInstance().bean<VipUserInfo>("vipUserInfo")) {
  addSwitches();
  addEntries();
  addButton(views::LogoutButtonStyle, "删除房源", [this] { remove(); });

  hear(IMEvent::POST_STATUS_CHANGE_SUCCESS,
       [this](const auto& changed, const QString& how) { onChanged(*changed, how); });
  // Compare the ids, not the records: the bidding screen may send the record of a bid, which has the id of its listing.
  hear(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, [this](const auto& back, const auto&) {
    if (back && back->tid == subject_.listing->tid) refreshView();
  });
  hear(BusinessPayEvent::TOP_COMMIT, [this](const QString& id) {
    if (id == subject_.listing->tid) refreshView();
  });
  hear(NEW_DAY, [this] { readState(keepQuiet); });
  // Update the bids when a new bid or an offer succeeds, which may be after its screen was left.
  const auto bidsChanged = [this](auto&&...) { askBids(); };
  hear(EstateAuctionEvent::HANDLE_AUCTION_OPERATION_DATA, bidsChanged);
  hear(ListingDetailEvent::ADD_NEW_AUCTION_SUGGEST_REQUEST, bidsChanged);
  PopUpManager::getInstance().addEventListener(EventObject::CLOSE, listener(this, &EstateDetailView::onPopUpClosed));
  fillBids();
  refreshView();
}

void EstateDetailView::addSwitches() {
  const auto block = addBlock();
  pushToggleGroup = block->add<DetailSwitchRow>("优先推送", [this](bool on) { switchPush(on); });
  refreshGroup = addRefreshRow(*block, {}, [this] { refresh(); });
  if (const ListingMark* const mark = ListingMark::of(subject_.channelData->vid); mark && mark->isOpenTo(*member_))
    markGroup = block->add<DetailSwitchRow>(mark->caption, [this](bool on) { switchMark(on); });
}

void EstateDetailView::addEntries() {
  const auto promotions = addBlock();
  set2top = promotions->add<DetailEntryRow>("置顶", [this] {
    openPromotion(BusinessPayEvent::SHOW_POST_TOP_VIEW, promotions_.set2topData,
                  ReportLogData::HOUSEDETAILVIEW_SET2TOP_CLICK);
  });
  smartPromotion = promotions->add<DetailEntryRow>("智能推广", [this] {
    openPromotion(BusinessPayEvent::SHOW_INTELLIGENPAGE, promotions_.smarkPromotionData,
                  ReportLogData::HOUSEDETAILVIEW_SMARTPROMOTION_CLICK);
  });

  bids_ = addBlock();
  bids_->add<DetailEntryRow>("新增竞价", [this] { applyForBid(); });

  addShareRow("分享房源", "housePostDetailShareIcon", [this] { share(); });
}

void EstateDetailView::fill() {
  if (currentProcessingToggleSwitch_ != pushToggleGroup.get()) pushToggleGroup->setOn(listing().isPushed());
  if (markGroup && currentProcessingToggleSwitch_ != markGroup.get())
    markGroup->setOn(listing().*ListingMark::of(subject_.channelData->vid)->isSet);
  refreshGroup->setShown(listing().isPushed());
  refreshGroup->caption->setText("刷新次数：" + listing().refreshNumName());
}

void EstateDetailView::fillBids() {
  // Keep the last row, which starts a new bid.
  while (bids_->numChildren() > 1) bids_->childAt(0)->removeFromParent();
  for (const auto& row : listing().auctionListData.toVector()) {
    if (bids_->numChildren() > limits::ROWS) break;
    const auto bid = std::static_pointer_cast<HousePostLstData>(row);
    const auto entry = std::make_shared<DetailEntryRow>(bid->localName + "竞价", [this, bid] { openBid(bid); });
    entry->state->setText(bid->orderDesc);
    bids_->addElementAt(entry, bids_->numChildren() - 1);
  }
  // Redraw the last row: it has a line above it only while there are bids.
  bids_->childAt(bids_->numChildren() - 1)->invalidateDisplayList();
}

void EstateDetailView::showPromotions(const ListingPromotions& promotions) {
  promotions_ = promotions;
  set2top->state->setText(promotions.set2topData.currentstatename);
  smartPromotion->state->setText(promotions.smarkPromotionData.currentstatename);
}

// Loading the listing's state, and following its changes

void EstateDetailView::refreshView() {
  postPicUrl.clear();
  readState([this](const Failure&) { showPromotions({}); });
  subject_.report(ReportLogData::HOUSEDETAILVIEW_SHOW);
}

void EstateDetailView::readState(const std::function<void(const Failure&)>& withoutPromotions) {
  using namespace ListingDetailEvent;
  fill();
  if (member_->isVipBroker) {
    ask(GET_MARKS, subject_, Cover::NONE, [this] { fill(); }).orElse(keepQuiet);
    askPushState();
    ask(GET_PROMOTIONS, subject_, Cover::NONE, [this](const auto& told) {
      if (told) showPromotions(*told);
    }).orElse(withoutPromotions);
    ask(GET_PICTURE, subject_, Cover::NONE, [this](const QString& address) { postPicUrl = address; }).orElse(keepQuiet);
  }
  askBids();
}

void EstateDetailView::askBids() {
  ask(ListingDetailEvent::SPECIFIC_ESTATE_AUCTIONS_REQUEST, subject_, Cover::NONE, [this] {
    fillBids();
  }).orElse(keepQuiet);
}

void EstateDetailView::askPushState() {
  ask(ListingDetailEvent::GET_PUSH_STATE, subject_, Cover::NONE, [this] { fill(); }).orElse(keepQuiet);
}

void EstateDetailView::onChanged(const HousePostLstData& changed, const QString& change) {
  if (changed.tid != listing().tid) return;
  if (change == PostLstStatusType::VIPPOST_DELETE) return close();
  // If the change was made in another record of the same listing, this screen's record is outdated: load its data
  // again.
  if (&changed != &listing()) return refreshView();
  fill();
  // Request the number of refreshes after a push, since the site then starts to count anew. Also request it after a
  // refresh if the number is unknown (negative), so that the refresh could not be added to it.
  const bool hasNewCount = change == PostLstStatusType::VIPPOST_PUSH;
  if (hasNewCount || (change == PostLstStatusType::VIPPOST_REFRESH && listing().refreshNum < 0)) askPushState();
}

// The switches for pushing and marking the listing

void EstateDetailView::hold(DetailSwitchRow& row, bool on) {
  currentProcessingToggleSwitch_ = &row;
  row.setOn(on);
}

void EstateDetailView::release() {
  currentProcessingToggleSwitch_ = nullptr;
  fill();
}

void EstateDetailView::onPopUpClosed(EventObject&) {
  if (currentProcessingToggleSwitch_ && !busy()) release();
}

template <class Asked>
void EstateDetailView::askFor(DetailSwitchRow& row, bool on, const Change<Asked, QString>& change, const Asked& asked) {
  hold(row, on);
  ask(change, asked, Cover::BUSY, [this] { release(); }).orElse([this](const Failure&) {
    release();
    // The server may have made the change although the request has failed, for example if its answer was lost. So read
    // the state again.
    readState(keepQuiet);
  });
}

void EstateDetailView::switchPush(bool on) {
  if (!listing().isVip) return;
  const auto push = bound([this](int days) {
    askFor(*pushToggleGroup, true, MemberPostChange::PUSH, MemberPush{subject_.post(), days});
  });
  const auto cancel =
      bound([this] { askFor(*pushToggleGroup, false, MemberPostChange::CANCEL_PUSH, subject_.post()); });
  if (!on) {
    AlertView::ask("确定要取消推送？信息将不在前台列表页展示", cancel);
    return hold(*pushToggleGroup, false);
  }
  choosePushDays(push, /*closesOnTapBeside=*/false);
  hold(*pushToggleGroup, true);
}

void EstateDetailView::switchMark(bool on) {
  const ListingMark& mark = *ListingMark::of(subject_.channelData->vid);
  const auto send = bound([this, on, list = mark.qrnType] {
    // If the category is both kinds of rent together, the server expects 0. toInt() returns this 0, since that vid,
    // "8|10", is no number.
    const int category = subject_.channelData->vid.toInt();
    askFor(*markGroup, on, on ? MemberPostChange::SET_MARK : MemberPostChange::CANCEL_MARK,
           MemberMark{subject_.post(), list, member_->getUseQRNServersCityId(list), category});
  });
  AlertView::ask(on ? mark.setQuestion : mark.cancelQuestion, send);
  hold(*markGroup, on);
}

// Refreshing and deleting the listing

void EstateDetailView::refresh() {
  if (!listing().isVip) return showWarning(listing().isVipPost ? "vip帖子不支持刷新！" : "刷新失败");
  TinyAlertView::instance().showHint("正在刷新中", TinyAlertMode::STATE_NORMAL);
  ask(MemberPostChange::REFRESH, subject_.post(), Cover::NONE);
}

void EstateDetailView::remove() {
  if (listing().isVipPost) return;
  AlertView::ask("确定要删除？", bound([this] {
                   if (listing().isVip) ask(MemberPostChange::DELETE, subject_.post());
                 }));
}

// Opening other screens

void EstateDetailView::openPage() {
  DLogger::log("打开URL 链接 : " + listing().postUrl);
  if (UserInfo::isOnline) DeviceLinks::open(QUrl(listing().postUrl));
  listing().isVip ? subject_.report(ReportLogData::VIEW_VIPPOST_OVER)
                  : ReportLog::report(ReportLogData::VIEW_POST_OVER);
}

void EstateDetailView::openPromotion(const BusinessPayEvent::ShowPromotion& show, const HousePromotionData& state,
                                     const char* reportKey) {
  ReportLog::report(reportKey);
  if (!state.isUsable()) return showWarning(state.desc.isEmpty() ? Config::SERVER_FAIL_TEXT : state.desc);
  Framework::getInstance().broadcast(show, std::make_shared<HousePromotionData>(state), subject_.listing,
                                     subject_.channelData);
}

void EstateDetailView::share() {
  ReportLog::report(HouseReportLogData::SHARE_BTN_CLICK_HOUSE);
  ShareCom::offer(
      {.title = "我为大家推荐", .imageSource = postPicUrl, .dis = listing().title, .disLink = listing().postUrl});
}

void EstateDetailView::openBid(const std::shared_ptr<HousePostLstData>& bid) {
  bid->title = listing().title;
  bid->isVip = listing().isVip;
  Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_AUCTION_STAGE_VIEW, bid, subject_.channelData);
}

void EstateDetailView::applyForBid() {
  using namespace ListingDetailEvent;
  subject_.report(ReportLogData::HOUSEDETAILVIEW_TAKE_AUCTION_BTN);
  const auto apply = bound([this](const DispLocal& zone) {
    ask(ADD_NEW_AUCTION_SUGGEST_REQUEST, BidApplication{subject_, zone}, Cover::BUSY, [this] {
      openBid(subject_.listing);
    }).withoutSuccessHint();
  });
  ask(ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST, subject_, Cover::BUSY,
      [this, apply](const AuctionZones& zones) { chooseBidZone(subject_, zones, apply); });
}

}  // namespace velmora

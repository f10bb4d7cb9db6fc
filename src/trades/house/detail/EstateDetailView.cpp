#include "house/detail/EstateDetailView.h"

#include "events/IMEvent.h"
#include "events/ReportLogData.h"
#include "house/HouseReportLogData.h"
#include "house/bidding/BiddingInfoItemRenderer.h"
#include "house/detail/ZoneChoice.h"
#include "model/Config.h"
#include "model/UserInfo.h"
#include "platform/desktop/DeviceLinks.h"
#include "runtime/Scroller.h"
#include "screens/Hints.h"
#include "screens/batch/PushDays.h"
#include "screens/share/ShareCom.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr Style TITLE{.color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr QRgb GROUND = 0xF5F2F0;
constexpr double GAP = 20, MARGIN = 30, REFRESH_WIDTH = 130, REFRESH_HEIGHT = 64, DELETE_HEIGHT = 88;
constexpr int TITLE_LENGTH = 18;
constexpr char SHARED_KEY[] = "housePostDetailShareIcon", HAS_SHARED[] = "userOperate";

QString shortened(const QString& title) {
  const std::u32string characters = title.toStdU32String();
  if (characters.size() <= TITLE_LENGTH) return title;
  return QString::fromStdU32String(characters.substr(0, TITLE_LENGTH)) + "...";
}

std::shared_ptr<VGroup> addBlock(VGroup& page) {
  const auto block = page.add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(0);
  return block;
}

void setShown(Element& element, bool shown) {
  element.setVisible(shown);
  element.setIncludeInLayout(shown);
}

void askWhether(const QString& question, const std::function<void()>& confirmed) {
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(question);
  alert->setButtonsData({{"取消"}, {"确定", {confirmed}}});
  alert->show();
}

void reportTap(const char* key) {
  ReportLog::startReport(UserInfo::getInstance().selfUid, key);
}

// What the screen shows by itself stays as it is when it cannot be had.
void keepQuiet(const Failure&) {}

}  // namespace

EstateDetailView::EstateDetailView(const std::shared_ptr<HousePostLstData>& listing,
                                   const std::shared_ptr<VipBrokerData>& category)
    : Screen("房源详情"),
      estate_{listing, category},
      member_(Framework::getInstance().bean<VipUserInfo>("vipUserInfo")) {
  body->setBackgroundColor(GROUND);
  const auto page = std::make_shared<VGroup>();
  page->setGap(GAP);
  page->setPaddingBottom(MARGIN);
  addBlock(*page)->add<EstateEntryRow>(shortened(listing->title), [this] { openPage(); })->caption->setStyle(TITLE);
  addSwitches(*page);
  addEntries(*page);
  const auto foot = addBlock(*page);
  foot->setPaddingLeft(MARGIN);
  foot->setPaddingRight(MARGIN);
  const auto delBtn = foot->add<Button>(views::LogoutButtonStyle, "删除房源");
  delBtn->setPercentWidth(100);
  delBtn->setHeight(DELETE_HEIGHT);
  delBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { remove(); });
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(page);

  hear(IMEvent::POST_STATUS_CHANGE_SUCCESS,
       [this](const auto& changed, const QString& how) { onChanged(*changed, how); });
  // What comes back may be a bid of the listing, which knows little of it.
  hear(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, [this](const auto& back, const auto&) {
    if (back && back->tid == estate_.listing->tid) refreshView();
  });
  // A screen that covered this one has taken the answer that a switch, or a new bid, waited for.
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) {
    release();
    if (std::exchange(applying_, false)) askBids();
  });
  PopUpManager::getInstance().addEventListener(EventObject::CLOSE, listener(this, &EstateDetailView::onPopUpClosed));
  fillBids();
  refreshView();
}

void EstateDetailView::addSwitches(VGroup& page) {
  const auto block = addBlock(page);
  pushToggleGroup = block->add<EstateSwitchRow>("优先推送", [this](bool on) { switchPush(on); });
  refreshGroup = block->add<EstateRow>(QString());
  const auto refreshButton = refreshGroup->add<Button>(views::EstateButtonStyle, "刷新");
  refreshButton->setWidth(REFRESH_WIDTH);
  refreshButton->setHeight(REFRESH_HEIGHT);
  refreshButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { refresh(); });
  if (const EstateMark* const mark = EstateMark::of(*estate_.category); mark && mark->isOpenTo(*member_))
    markGroup = block->add<EstateSwitchRow>(mark->caption, [this](bool on) { switchMark(on); });
}

void EstateDetailView::addEntries(VGroup& page) {
  const auto promotions = addBlock(page);
  set2top = promotions->add<EstateEntryRow>("置顶", [this] {
    openPromotion(BusinessPayEvent::SHOW_POST_TOP_VIEW, promotions_.top, ReportLogData::HOUSEDETAILVIEW_SET2TOP_CLICK);
  });
  smartPromotion = promotions->add<EstateEntryRow>("智能推广", [this] {
    openPromotion(BusinessPayEvent::SHOW_INTELLIGENPAGE, promotions_.smart,
                  ReportLogData::HOUSEDETAILVIEW_SMARTPROMOTION_CLICK);
  });

  const auto bidding = addBlock(page);
  bids_ = addBlock(*bidding);
  addBlock(*bidding)->add<EstateEntryRow>("新增竞价", [this] { applyForBid(); });

  const auto shareHousesGroup = page.add<Group>();
  shareHousesGroup->setPercentWidth(100);
  shareHousesGroup->add<EstateEntryRow>("分享房源", [this] { share(); });
  shareHousesNewIco = shareHousesGroup->add<BitmapImage>("resource3_0/icon/icon_new.png");
  shareHousesNewIco->setRight(0);
  shareHousesNewIco->mouseEnabled = false;
  shareHousesNewIco->setVisible(CustomKeyValueProxy::getInstance().select(SHARED_KEY) != HAS_SHARED);
}

void EstateDetailView::fill() {
  if (held_ != pushToggleGroup.get()) pushToggleGroup->setOn(listing().isPushed());
  if (markGroup && held_ != markGroup.get()) markGroup->setOn(listing().*EstateMark::of(*estate_.category)->isSet);
  setShown(*refreshGroup, listing().isPushed());
  refreshGroup->caption->setText("刷新次数：" + listing().refreshNumName());
}

void EstateDetailView::fillBids() {
  bids_->removeAllElements();
  for (const auto& row : listing().auctionListData.toVector()) {
    const auto bid = std::static_pointer_cast<HousePostLstData>(row);
    bids_->add<BiddingInfoItemRenderer>(*bid)->addEventListener(TouchEvent::CLICK,
                                                                [this, bid](EventObject&) { openBid(bid); });
  }
}

void EstateDetailView::showPromotions(const EstatePromotions& promotions) {
  promotions_ = promotions;
  set2top->state->setText(promotions.top.currentstatename);
  smartPromotion->state->setText(promotions.smart.currentstatename);
}

// How the listing stands

void EstateDetailView::refreshView() {
  using namespace EstateDetailEvent;
  fill();
  if (member_->isVipBroker) {
    askMarks();
    askPushState();
    ask(GET_PROMOTIONS, estate_, Cover::NONE, [this](const auto& told) {
      if (told) showPromotions(*told);
    }).orElse([this](const Failure&) { showPromotions({}); });
    postPicUrl.clear();
    ask(GET_PICTURE, estate_, Cover::NONE, [this](const QString& address) { postPicUrl = address; }).orElse(keepQuiet);
  }
  askBids();
  estate_.report(ReportLogData::HOUSEDETAILVIEW_SHOW);
}

void EstateDetailView::askMarks() {
  ask(EstateDetailEvent::GET_MARKS, estate_, Cover::NONE, [this] { fill(); }).orElse(keepQuiet);
}

void EstateDetailView::askBids() {
  ask(EstateDetailEvent::SPECIFIC_ESTATE_AUCTIONS_REQUEST, estate_, Cover::NONE, [this] {
    fillBids();
  }).orElse(keepQuiet);
}

void EstateDetailView::askPushState() {
  ask(EstateDetailEvent::GET_PUSH_STATE, estate_, Cover::NONE, [this] { fill(); }).orElse(keepQuiet);
}

void EstateDetailView::onChanged(const HousePostLstData& changed, const QString& change) {
  if (changed.tid != listing().tid) return;
  if (change == PostLstStatusType::VIPPOST_DELETE) {
    if (isCurrent()) showSuccess("删除成功！");
    return close();
  }
  // It was asked for on an earlier screen, with the row that a list had then.
  if (&changed != &listing()) return refreshView();
  fill();
  if (change == PostLstStatusType::VIPPOST_REFRESH && listing().refreshNum < 0) askPushState();
}

// The switches

void EstateDetailView::hold(EstateSwitchRow& row, bool on) {
  held_ = &row;
  row.setOn(on);
}

void EstateDetailView::release() {
  held_ = nullptr;
  fill();
}

void EstateDetailView::onPopUpClosed(EventObject&) {
  if (held_ && !busy()) release();
}

template <class Asked>
void EstateDetailView::change(const Request<Asked, QString>& request, const Asked& data, const QString& done,
                              const QString& failed) {
  ask(request, data, Cover::BUSY, [this, done](const QString& words) {
    release();
    if (const QString text = done.isEmpty() ? words : done; !text.isEmpty()) showSuccess(text);
  }).orElse([this, failed](const Failure& failure) {
    release();
    showWarning(textOf(failure, failure.code == ResultCode::FAIL_OFFLINE ? "网络不给力，请稍后重试！" : failed));
    if (!mayHaveBeenDone(failure)) return;
    askMarks();
    askPushState();
  });
}

void EstateDetailView::switchPush(bool on) {
  if (!listing().isVip) return;
  const auto push = bound([this](int days) {
    hold(*pushToggleGroup, true);
    change(EstateDetailEvent::PUSH, {estate_, days}, "优先推送成功！", "设置失败，请稍后重试！");
  });
  const auto cancel = bound([this] {
    hold(*pushToggleGroup, false);
    change(EstateDetailEvent::CANCEL_PUSH, estate_, "取消优先推送设置成功！", "取消优先推送设置失败！");
  });
  if (on)
    choosePushDays(push, /*closesOnTapBeside=*/false);
  else
    askWhether("确定要取消推送？信息将不在前台列表页展示", cancel);
  hold(*pushToggleGroup, on);
}

void EstateDetailView::switchMark(bool on) {
  const EstateMark& mark = *EstateMark::of(*estate_.category);
  const auto send = bound([this, on] {
    hold(*markGroup, on);
    change(EstateDetailEvent::MARK, {estate_, on}, {}, "设置失败，请重新尝试！");
  });
  askWhether(on ? mark.setQuestion : mark.cancelQuestion, send);
  hold(*markGroup, on);
}

// The buttons

void EstateDetailView::refresh() {
  if (!listing().isVip) return showWarning(listing().isVipPost ? "vip帖子不支持刷新！" : "刷新失败");
  TinyAlertView::instance().showHint("正在刷新中", TinyAlertMode::STATE_NORMAL);
  ask(EstateDetailEvent::REFRESH, estate_, Cover::NONE, showSuccess).orSay("刷新失败");
}

void EstateDetailView::remove() {
  if (listing().isVipPost) return;
  askWhether("确定要删除？", bound([this] {
               if (listing().isVip) change(EstateDetailEvent::DELETE, estate_, {}, "删除失败！");
             }));
}

// The ways to other screens

void EstateDetailView::openPage() {
  ReportLog::mtrace("打开URL 链接 : " + listing().postUrl);
  if (UserInfo::isOnline) DeviceLinks::open(QUrl(listing().postUrl));
  listing().isVip ? estate_.report(ReportLogData::VIEW_VIPPOST_OVER) : reportTap(ReportLogData::VIEW_POST_OVER);
}

void EstateDetailView::openPromotion(const BusinessPayEvent::ShowPromotion& show, const HousePromotionData& state,
                                     const char* reportKey) {
  reportTap(reportKey);
  if (!state.isUsable()) return showWarning(state.desc.isEmpty() ? Config::SERVER_FAIL_TEXT : state.desc);
  Framework::getInstance().broadcast(show, std::make_shared<HousePromotionData>(state), estate_.listing,
                                     estate_.category);
}

void EstateDetailView::share() {
  reportTap(HouseReportLogData::SHARE_BTN_CLICK_HOUSE);
  CustomKeyValueProxy::getInstance().insert(SHARED_KEY, HAS_SHARED);
  shareHousesNewIco->setVisible(false);
  ShareCom::offer(
      {.title = "我为大家推荐", .imageSource = postPicUrl, .dis = listing().title, .disLink = listing().postUrl});
}

void EstateDetailView::openBid(const std::shared_ptr<HousePostLstData>& bid) {
  bid->title = listing().title;
  bid->isVip = listing().isVip;
  Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_AUCTION_STAGE_VIEW, bid, estate_.category);
}

void EstateDetailView::applyForBid() {
  using namespace EstateDetailEvent;
  estate_.report(ReportLogData::HOUSEDETAILVIEW_TAKE_AUCTION_BTN);
  const auto apply = bound([this](const DispLocal& zone) {
    applying_ = true;
    ask(ADD_NEW_AUCTION_SUGGEST_REQUEST, BidApplication{estate_, zone}, Cover::BUSY, [this] {
      applying_ = false;
      openBid(estate_.listing);
    }).orElse([this](const Failure& failure) {
      applying_ = false;
      showWarning(textOf(failure, "竞价申请失败，请重试"));
      if (mayHaveBeenDone(failure)) askBids();
    });
  });
  ask(ADD_NEW_AUCTION_SUGGEST_LOCATION_REQUEST, estate_, Cover::BUSY,
      [this, apply](const AuctionZones& zones) { chooseBidZone(estate_, zones, apply); });
}

}  // namespace velmora

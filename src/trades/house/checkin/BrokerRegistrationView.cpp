#include "house/checkin/BrokerRegistrationView.h"

#include "desk/CheckInCalls.h"
#include "events/ChatEvent.h"
#include "events/NewDay.h"
#include "house/Reports.h"
#include "house/checkin/CheckInRows.h"
#include "model/FeaturesVO.h"
#include "platform/PlatformManager.h"
#include "runtime/UserInput.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr qint64 FIRST_LOCATION_WATCH_MS = 10'000, NEXT_LOCATION_WATCH_MS = 60'000;
constexpr double BROKEN_STREAK_SECONDS = 5;
constexpr Tween::How BANNER_FADE{.seconds = 0.5, .easing = Easing::linear, .delay = 3};
constexpr int ABOVE_THE_POP_UPS = 1000;
constexpr double BANNER_HEIGHT = 64, STREAK_PADDING = 36, STREAK_GAP = 12;
constexpr QRgb BANNER_GROUND = 0x66452E;
constexpr Style STREAK = [] {
  Style style = styles::BlackLabel_34_center;
  style.wordWrap = true;
  return style;
}();

ILocationManager& locator() {
  return PlatformManager::instance().locationManager();
}

void askToReload(const QString& what, std::function<void()> cancel, std::function<void()> reload) {
  PopUpManager::getInstance().cleanPool();
  AlertView::ask("由于您的网络速度较慢，" + what, {{"取消", {std::move(cancel)}}, {"重新加载", {std::move(reload)}}});
  // AlertView::ask() makes the app ignore quick taps on a question. Accept them here: this question may appear several
  // times in a row, and a hasty answer does no harm.
  setPendingQuestion(nullptr);
}

}  // namespace

BrokerRegistrationView::BrokerRegistrationView() : Screen("小区签到") {
  setBackgroundColor(CheckInRow::GROUND);
  addAction("帮助", [] {
    Framework::getInstance().broadcast(ChatEvent::SHOW_FEATRUES_DETAIL_EVENT, FeaturesVO::registrationHelp());
  });
  const auto contentScroller = addScrollingColumn(*body);
  addStreak(*contentScroller);
  sections_ = addColumn(*contentScroller);
  addBanner();

  hear(HouseEvent::GET_REGISTRATION_DATA_REFRESH, [this] { showLists(); });
  hear(NEW_DAY, [this] {
    known_.forgetLists();
    hasNearby_ = false;
    restartStateData();
  });
  ApplicationInfo::stage()->addEventListener(KeyEvent::KEY_DOWN, listener(this, &BrokerRegistrationView::onKey), false,
                                             ABOVE_THE_POP_UPS);
  locator().addEventListener(PlatformConstant::GET_LOCATION_COMPLETE,
                             listener(this, &BrokerRegistrationView::onLocated));
  known_.forgetLists();
  restartStateData();
  checkInPosition() ? takePosition() : awaitPosition(FIRST_LOCATION_WATCH_MS);
}

void BrokerRegistrationView::addStreak(VGroup& page) {
  const auto block = addColumn(page, STREAK_GAP);
  block->setBackgroundColor(0xFFFFFF);
  block->setHorizontalAlign(BoxLayout::MIDDLE);
  block->setPadding(0, STREAK_PADDING);
  const auto line = std::make_shared<Label>(STREAK);
  line->setPercentWidth(100);
  line->hasHtmlText = true;
  line->setHtmlText(known_.brokerStateText);
  followStreak_ = known_.brokerStateText.addNotifier([this, line] { line->setHtmlText(known_.brokerStateText); });
  block->addElement(line);
  block->add<Label>(styles::GrayLabel_26, "连续签到天数越多，在小区的排名越靠前");
}

void BrokerRegistrationView::addBanner() {
  stationGroup = body->add<Group>();
  stationGroup->setBackgroundColor(BANNER_GROUND);
  stationGroup->fillWidth(BANNER_HEIGHT);
  stationGroup->setBottom(0);
  stationGroup->setVisible(false);
  stationGroup->mouseEnabled = stationGroup->mouseChildren = false;
  stationLabel = stationGroup->add<Label>(styles::WhiteLabel_26);
  stationLabel->setSides(CheckInRow::MARGIN);
  stationLabel->setVerticalCenter(0);
}

void BrokerRegistrationView::effectComplete() {
  Screen::effectComplete();
  if (!isCurrent()) return;
  showLists();  // the ranking screen may have loaded a newer rank, which the rows show
  showLocationAlertView();
}

// Closes all pop-ups, so that the back key leaves the screen. Otherwise, the key might only close an error message, and
// the broker would see an empty screen.
void BrokerRegistrationView::onKey(KeyEvent& event) {
  if (event.key == KeyEvent::BACK && isCurrent()) PopUpManager::getInstance().cleanPool();
}

// Loading the check-in state and the communities

void BrokerRegistrationView::restartStateData() {
  registrationCompleteFlag_ = false;
  known_.setBrokerStateData(nullptr);
  ask(HouseEvent::GET_BROKER_STATE_DATA, {}, cover(), [this](const GetStateResp& state) {
    if (state.is_interrupt && std::exchange(known_.breakFlag, false))
      TinyAlertView::instance().showHint("由于您昨日中断签到，签到数据已归零", TinyAlertMode::STATE_WARN,
                                         BROKEN_STREAK_SECONDS);
    state.sign_day_count > 0 ? loadRecent() : loadNearby();
  }).orElse(offerReload("获得签到状态数据超时", &BrokerRegistrationView::restartStateData));
}

Cover BrokerRegistrationView::cover() const {
  return sections_->numChildren() > 0 ? Cover::NONE : Cover::BUSY;
}

void BrokerRegistrationView::loadRecent() {
  ask(HouseEvent::GET_REGISTRATION_COMMUNITYS_DATA, {}, cover(), [this] {
    showLists();
    loadNearby();
  }).orElse(offerReload("获得最近签到数据超时", &BrokerRegistrationView::loadRecent));
}

void BrokerRegistrationView::loadNearby() {
  registrationCompleteFlag_ = true;
  if (!hasPosition_) {
    coverWhileLocating(cover() != Cover::NONE);
    return showLocationAlertView();
  }
  const auto offer = offerReload("获得附近小区数据超时", &BrokerRegistrationView::loadNearby);
  ask(HouseEvent::GET_REGISTRATION_NEAR_COMMUNITYS_DATA, {}, cover(), [this] {
    hasNearby_ = true;
    showLists();
  }).orElse([=, this](const Failure& failure) {
    // Do not ask whether to reload while recent communities are shown: the question would cover them.
    if (known_.brokerRegistrationListData.empty()) offer(failure);
  });
}

std::function<void(const Failure&)> BrokerRegistrationView::offerReload(const QString& what,
                                                                        void (BrokerRegistrationView::*load)()) {
  return [=, this](const Failure&) {
    if (!ViewNavigator::instance().isInFront(*this)) return;
    const auto cancel = bound([this] {
      ReportLog::report(HouseReportLogData::DATA_LOADING_FAIL_CANCEL_CLICK);
      close();
    });
    askToReload(what, cancel, bound([this, load] {
                  ReportLog::report(HouseReportLogData::DATA_LOADING_FAIL_RESTART_CLICK);
                  (this->*load)();
                }));
  };
}

// Finding the device's position

void BrokerRegistrationView::awaitPosition(qint64 milliseconds) {
  locationWatch_.start(milliseconds, [this] {
    // GET_LOCATION_COMPLETE is sent only when the position's city is known. A check-in needs only the position.
    if (checkInPosition()) return takePosition();
    loctionFlag_ = true;
    showLocationAlertView();
  });
}

void BrokerRegistrationView::takePosition() {
  const auto here = checkInPosition();
  if (!here || std::exchange(hasPosition_, true)) return;
  locationWatch_.stop();
  loctionFlag_ = false;
  coverWhileLocating(false);
  if (registrationCompleteFlag_) loadNearby();
  if (here->localInfo.isEmpty()) return;

  QString place = "当前位置：";
  for (const char* part : {"city", "area", "buss"}) place += here->localInfo[part][2].toString();
  stationLabel->setText(place);
  stationGroup->setVisible(true);
  bannerFade_.run(
      1, 0, BANNER_FADE, [this](double alpha) { stationGroup->setAlpha(alpha); },
      [this] { stationGroup->setVisible(false); });
}

// If the device's position was not found in time, asks whether to search for it again. Does nothing while another
// screen is in front, or before the recent communities are loaded: the function is called again later.
void BrokerRegistrationView::showLocationAlertView() {
  if (!registrationCompleteFlag_ || !ViewNavigator::instance().isInFront(*this) || !std::exchange(loctionFlag_, false))
    return;
  coverWhileLocating(false);
  const auto locateAgain = [this] {
    takePosition();
    if (hasPosition_) return;
    locator().getNowLocation();
    coverWhileLocating(true);
    awaitPosition(NEXT_LOCATION_WATCH_MS);
  };
  const auto cancel = [this, locateAgain] {
    // Without a current streak of check-ins, the screen shows only nearby communities, which need the position. So
    // search again although the broker has declined: otherwise, the screen would stay empty.
    if (!known_.brokerStateFlag) locateAgain();
  };
  askToReload("暂时未获取到定位数据", bound(cancel), bound(locateAgain));
}

void BrokerRegistrationView::coverWhileLocating(bool covered) {
  if (covered && !locating_) locating_ = body->add<BusyCover>();
  if (!covered && locating_) std::exchange(locating_, nullptr)->destroy();
}

// Showing the communities, and checking in

void BrokerRegistrationView::showLists() {
  destroyRowsOf(*sections_);
  if (!known_.brokerRegistrationListData.empty()) addSection("最近签到", known_.brokerRegistrationListData);
  if (!hasNearby_) return;
  const CommunityList nearby = known_.nearbyBesideRecent();
  addSection("附近小区", nearby);
  if (nearby.empty()) addColumn(*sections_)->add<CheckInNoticeRow>("附近没有其他可以签到的小区");
}

void BrokerRegistrationView::addSection(const QString& title, const CommunityList& communities) {
  addCheckInRemark(*sections_, title);
  const auto rows = addColumn(*sections_);
  for (const CommunityPtr& community : communities)
    rows->add<BrokerStationRenderer>(
        *community, [this, community] { checkIn(community); },
        [community] {
          reportCheckIn(HouseReportLogData::HOUSE_BROKER_REGISTRATION_COMMUNITY_CLICK, *community);
          Framework::getInstance().broadcast(HouseEvent::SHOW_REGISTRATION_RANK_EVENT, community);
        });
}

void BrokerRegistrationView::checkIn(const CommunityPtr& community) {
  using namespace HouseReportLogData;
  reportCheckIn(HOUSE_BROKER_REGISTRATION_POST_CLICK, *community);
  ask(HouseEvent::CLICK_REGISTRATION_EVENT, CheckIn{community, HOUSE_BROKER_REGISTRATION_POST_RESULT}, Cover::BUSY,
      [](const SignInResp& done) { tellCheckIn(done); })
      .withoutSuccessHint()
      .orElse([this, community](const Failure& failure) {
        if (failure.serverCode != ConstPBSignRespCodes::PB_RESP_REPEAT_SIGN_IN) return;
        reportCheckIn(HOUSE_BROKER_REGISTRATION_POST_CLICK, *community);
        restartStateData();
      });
}

}  // namespace velmora

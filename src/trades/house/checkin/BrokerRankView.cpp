/*
 * Shows a broker's standing at one community above the ranking of brokers there, and lets the
 * broker check in. The community record is shared: each ranking that arrives writes the broker's
 * rank into it, and the station row is then rebuilt from it. A refresh event or a new day rebuilds
 * that row and loads the ranking again. The list area holds either ranking rows or a single
 * notice, and both replace what was there before.
 */
#include "house/checkin/BrokerRankView.h"

#include "desk/CheckInCalls.h"
#include "events/NewDay.h"
#include "house/Reports.h"
#include "house/checkin/CheckInRows.h"
#include "runtime/Limits.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double CARD_PADDING = 28, CARD_GAP = 8, CARD_CLOSE_SIZE = 72, CARD_CORNER = 14, CARD_WIDTH = 600;
constexpr QRgb CARD_HEAD_GROUND = 0x40352D;
constexpr Style CARD_TEXT{.color = 0xEFD8CF, .size = 26, .fontName = fonts::LIGHT, .wordWrap = true};

// The head of the card. It covers the top of a picture with round corners, so its own upper corners are round, too.
class CardHead : public VGroup {
  void drawBackground(double width, double height) override {
    graphics().clear();
    graphics().beginFill(CARD_HEAD_GROUND);
    // Only the upper corners are round; the lower ones meet the picture and stay square.
    graphics().drawRoundRectComplex(0, 0, width, height, CARD_CORNER, CARD_CORNER, 0, 0);
  }
};

// A pop-up that shows how customers see the card of a broker who is among the first three of a ranking.
class BrokerAlertView : public Group {
 public:
  BrokerAlertView() {
    add<BitmapImage>("resource3_0/house/brokerMap.png");
    const auto head = add<CardHead>();
    head->setGap(CARD_GAP);
    head->setPadding(CARD_PADDING, CARD_PADDING);
    head->setSides(0);
    head->add<Label>(styles::YellowButtonText_34, "OrvaneAPP展示效果：");
    head->add<Label>(CARD_TEXT, "使用Velmora签到功能，获得在OrvaneAPP的展示机会；连续签到天数越多，展示机率越高哦！")
        ->setPercentWidth(100);

    const auto closeButton = add<Group>();
    // The ground is invisible, and the size gives the button more room than its icon may need.
    closeButton->setBackgroundAlpha(0);
    closeButton->setSize(CARD_CLOSE_SIZE, CARD_CLOSE_SIZE);
    closeButton->setRight(0);
    closeButton->add<BitmapImage>("resource3_0/icon/close.png")->centerInParent();
    closeButton->addEventListener(TouchEvent::CLICK, [](EventObject&) { PopUpManager::getInstance().cleanPool(); });
    setWidth(CARD_WIDTH);
  }
};

}  // namespace

BrokerRankView::BrokerRankView(const CommunityPtr& community) : Screen("小区排名"), community_(community) {
  using namespace HouseReportLogData;
  setBackgroundColor(CheckInRow::GROUND);
  addAction("签到记录", [] {
    ReportLog::report(HOUSE_BROKER_REGISTRATION_HISTORY_CLICK);
    Framework::getInstance().broadcast(HouseEvent::SHOW_REGISTRATION_HISTORY_EVENT);
  });

  const auto page = addScrollingColumn(*body);
  brokerStation = addColumn(*page);
  addCheckInRemark(*page, "小区排名前3的经纪人，将在OrvaneAPP中获得独家<font color='#0FB3EA'>展示名片</font>机会")
      ->addEventListener(TouchEvent::CLICK, [](EventObject&) {
        ReportLog::report(HOUSE_BROKER_REGISTRATION_SHOW_CARD_CLICK);
        PopUpManager::getInstance().showWindow(std::make_shared<BrokerAlertView>());
      });
  listGroup = addColumn(*page);

  showCommunity();
  // The notice is put up before the request, so that an answer can replace it and is never covered
  // by it.
  showNotice("数据加载中，请稍等...");
  loadRanking();
  hear(HouseEvent::GET_REGISTRATION_DATA_REFRESH, [this] {
    showCommunity();
    loadRanking();
  });
  // Yesterday's check-in no longer counts, so the flag is cleared in the shared record at once,
  // without waiting for the server. The row is rebuilt right away, and again when the new ranking
  // brings a rank.
  hear(NEW_DAY, [this] {
    community_->is_signed = false;
    showCommunity();
    loadRanking();
  });
}

void BrokerRankView::loadRanking() {
  const auto show = [this](const GetVilageRankResp& ranking) {
    // From now on a failed reload leaves the list as it is. This holds for an empty ranking too,
    // whose notice then stays.
    hasRanking_ = true;
    // The rank must be written before showCommunity(), which builds the row from the record. It is
    // taken over even if the list of brokers is empty.
    community_->rank = ranking.self_rank;
    showCommunity();
    if (ranking.rank_infos.isEmpty()) return showNotice("暂无排名数据");
    destroyRowsOf(*listGroup);
    // At most limits::ROWS brokers are shown, however many the answer holds.
    for (const RankInfo& broker : ranking.rank_infos.mid(0, limits::ROWS)) listGroup->add<BrokerRankListRender>(broker);
  };
  ask(HouseEvent::GET_COMMUNITYS_RANK_DATA, community_->vilage_id, Cover::NONE, show).orElse([this](const Failure&) {
    // The failure is shown only as long as no ranking has arrived. Later, older rows are kept in
    // preference to an error text.
    if (!hasRanking_) showNotice("加载排名数据失败");
  });
}

// The row is replaced as a whole, so any change to the record needs a call of this method to
// become visible.
void BrokerRankView::showCommunity() {
  destroyRowsOf(*brokerStation);
  brokerStation->add<BrokerStationRenderer>(*community_, [this] { checkIn(); });
}

void BrokerRankView::showNotice(const QString& text) {
  destroyRowsOf(*listGroup);
  listGroup->add<CheckInNoticeRow>(text);
}

// Sends the check-in with the shared record and reports the tap first. The rows are not rebuilt
// here: that happens when the screen hears the refresh event or loads a ranking.
void BrokerRankView::checkIn() {
  using namespace HouseReportLogData;
  reportCheckIn(HOUSE_BROKER_REGISTRATION_POST_CLICK, *community_);
  ask(HouseEvent::CLICK_REGISTRATION_EVENT, CheckIn{community_, HOUSE_BROKER_REGISTRATION_POST_RESULT}, Cover::BUSY,
      [](const SignInResp& done) { tellCheckIn(done, "#0FE3BA"); })
      .withoutSuccessHint()
      .orElse([this](const Failure& failure) {
        if (failure.serverCode == ConstPBSignRespCodes::PB_RESP_REPEAT_SIGN_IN)
          reportCheckIn(HOUSE_BROKER_REGISTRATION_POST_CLICK, *community_);
      });
}

}  // namespace velmora

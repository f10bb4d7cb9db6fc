#include "chat/leads/recommended/ZhiNengTuiJianView.h"

#include "chat/Reports.h"
#include "chat/leads/LeadEvents.h"
#include "chat/leads/recommended/ZhiNengTuiJianListModel.h"
#include "contacts/ContactEvents.h"
#include "screens/GuidePicture.h"
#include "ui/styles/LabelStyles.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using namespace ChatListEvent;

constexpr Style OPEN_STATUS{.color = 0xFFAF23, .size = 24, .fontName = fonts::MEDIUM};
constexpr Style RECOMMENDED_STATUS{.color = 0x99928D, .size = 24, .fontName = fonts::LIGHT};
constexpr Style EXPIRED_STATUS{.color = 0xCFC8BE, .size = 24, .fontName = fonts::LIGHT};
constexpr char IN_TIME[] = "10分钟内推荐房源，即可与客户会话";
constexpr QRgb AREA_BAR_GROUND = 0xFFF6E5;
constexpr double AREA_BAR_HEIGHT = 112, AREA_BAR_EDGE = 24, AREA_BAR_GAP = 4, SETTINGS_ROOM = 120;

}  // namespace

void RecommendListRenderer::showRecord() {
  const Record& customer = record<Record>();
  const QString& area = customer.isHouseVip ? customer.communityName : customer.localName;
  Shown shown{.uid = customer.uid,
              .name = customer.showName + " ",
              .isOnline = customer.isOnline,
              .time = DistanceTimeNow::getFormatTime(customer.time),
              .line = "在关注" + customer.catentryName + " - " + area,
              .lineEnd = " - " + customer.price};
  switch (customer.state()) {
    case Record::OPEN:
      shown.status = "剩余" + customer.timeLeft();
      shown.statusStyle = &OPEN_STATUS;
      break;
    case Record::RECOMMENDED:
      shown.status = "已推荐";
      shown.statusStyle = &RECOMMENDED_STATUS;
      break;
    case Record::EXPIRED:
      shown.status = "已过期";
      shown.statusStyle = &EXPIRED_STATUS;
  }
  show(shown);
}

ZhiNengTuiJianView::ZhiNengTuiJianView()
    : LeadList({.feed = RecentMessageType::RECENT_MESSAGE_ZHINENGTUIJIAN,
                .title = "智能推荐",
                .icon = "resource3_0/zp/recommend.png",
                .empty = "还没有推荐的客户",
                .advice = "设置好商圈和价格，有客户找房时会第一时间推荐给您。",
                .nothingToEdit = "您目前没有任何智能推荐",
                .editReport = ReportLogData::CLICK_ZHINENGTUIJIAN_EDIT},
               {INIT_ZHINENGTUIJIAN_LIST_DATA, ENTER_CHAT_VIEW, DELETE_ZNTJ_INFO}) {
  addHelp(CLICK_ZHINENGTUIJIAN_HELP);
  addAreaBar();
  askForArea();
  ask(GET_ZHINENGTUIJIAN_PEIZHI, {}, Cover::NONE, [this](const std::shared_ptr<RecommendState>& state) {
    if (state) showState(*state);
  });
  hear(IMEvent::RECOMMEND_INFO_UPDATE_COMPLETE,
       [this](const std::shared_ptr<RecommendState>& state) { showState(*state); });
  hear(IMEvent::RECOMMEND_SETTING_SUCCESS, [this] { askForArea(); });
  for (const auto& changed : {UPDATA_ZHINENGTUIJIAN, REFRESH_ZNTJ_LIST}) hear(changed, [this] { loadInFront(); });
}

void ZhiNengTuiJianView::addAreaBar() {
  const auto bar = body->add<Group>();
  bar->fillWidth(AREA_BAR_HEIGHT);
  bar->setBackgroundColor(AREA_BAR_GROUND);
  bar->addEventListener(TouchEvent::CLICK, [this](EventObject&) { ask(CLICK_ZHINENGTUIJIAN_SET); });
  list->setTop(AREA_BAR_HEIGHT);

  const auto lines = bar->add<VGroup>();
  lines->setLeft(AREA_BAR_EDGE);
  lines->setRight(SETTINGS_ROOM);
  lines->setVerticalCenter(0);
  lines->setGap(AREA_BAR_GAP);
  businessAreaInfo_ = lines->add<Label>(styles::BlackLabel_30, "推荐商圈");
  promptStr_ = lines->add<Label>(styles::GrayLabel_26, IN_TIME);
  for (const auto& line : {businessAreaInfo_, promptStr_}) line->setPercentWidth(100);
  const auto settings = bar->add<Label>(styles::YellowLabel_30, "设置");
  settings->setMiddleRight(AREA_BAR_EDGE);
}

// Shows the business area. A failure is ignored, because the list can be used without the area.
void ZhiNengTuiJianView::askForArea() {
  ask(GET_BUSINESS_AREA, {}, Cover::NONE, [this](const QString& area) {
    businessAreaInfo_->setText("推荐商圈：" + area);
  }).orElse([](const Failure&) {});
}

void ZhiNengTuiJianView::showState(const RecommendState& state) {
  advice->setVisible(state.brokerstate);
  const bool isUsedUp = !state.vipstate && state.remaincounts >= state.maxcounts;
  promptStr_->setText(!state.brokerstate ? "智能推荐仅向房产经纪人开放"
                      : isUsedUp         ? "今天的客户已经推荐完了，明天再来吧。"
                                         : IN_TIME);
}

void ZhiNengTuiJianView::show(const Records& records) {
  LeadList::show(records);
  if (records.empty()) return;
  ask(CHECK_ZNTJ_GUIDE_STATE, {}, Cover::NONE, [this](bool isDue) {
    if (isDue) add<GuidePicture>("resource3_0/guide/recommendList.png");
  });
}

void ZhiNengTuiJianView::open(const Pointer& customer) {
  if (customer->isPush) return LeadList::open(customer);
  ask(CLICK_ZHINENGTUIJIAN_LIST, customer);
}

}  // namespace velmora

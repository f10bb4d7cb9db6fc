/*
 * Shows recommended customers in a list below two bars, one for the business area and one for a
 * prompt about the next recommendation. The constructor starts with an empty list and asks for the
 * area, which is filled in when the reply arrives. The prompt stays hidden until setTargetTime()
 * starts the countdown. Each tick reads the public fields again, so changes to them take effect
 * while it runs.
 */
#include "crm/leads/CRMRecommendView.h"

#include "events/ViewEvents.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double WIDEST_AREA = 300;
constexpr double RECOMMEND_BAR_HEIGHT = 80, SET_BUTTON_WIDTH = 120, SET_BUTTON_HEIGHT = 56;
constexpr QRgb AREA_GROUND = 0xEBE7E4, PROMPT_GROUND = 0xFFF4DF;
constexpr qint64 COUNTDOWN_STEP_MS = 200;

// Fractions of a second are cut off: 125900 ms gives 125 seconds and thus "02分05秒". Hours are not
// split off, so 3725000 ms gives "62分05秒".
QString minutesAndSeconds(qint64 milliseconds) {
  const qint64 seconds = milliseconds / 1000;
  return QString("%1分%2秒").arg(seconds / 60, 2, 10, QChar('0')).arg(seconds % 60, 2, 10, QChar('0'));
}

}  // namespace

CRMRecommendListRenderer::CRMRecommendListRenderer() {
  area_ = firstLine->add<Label>(styles::BlackLabel_34);
  // The limit keeps a long area name from taking the space of the price, which gets the rest of
  // the line.
  area_->setMaxSize(WIDEST_AREA, HEIGHT);
  price_ = firstLine->addRest(styles::YellowLabel_34);
  pushed_ = secondLine->add<CRMBadge>();
  time_ = secondLine->add<Label>(styles::GrayLabel_26);
  interest_ = secondLine->addRest(styles::GrayLabel_26);
}

void CRMRecommendListRenderer::show(const ClientRecommendListData& customer) {
  area_->setText(customer.businessArea);
  price_->setText(customer.price());
  pushed_->setText(customer.isPush == 1 ? "已推荐" : "");
  time_->setText(customer.timeStr);
  interest_->setText(customer.showName + "在关注" + customer.catentryName + "信息");
}

CRMRecommendView::CRMRecommendView() {
  fillParent();
  setGap(0);
  const auto areaBar = addBar(AREA_GROUND);
  areaBar->add<Label>(styles::GrayLabel_30, "推荐商圈");
  businessAreaInfo_ = areaBar->addRest(styles::BlackLabel_30);
  const auto recommendSetBtn = areaBar->add<Button>(styles::WhiteButton_30, "设置");
  recommendSetBtn->setSize(SET_BUTTON_WIDTH, SET_BUTTON_HEIGHT);
  recommendSetBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    dispatchEvent(MyClientEvent(MyClientEvent::RECOMMEND_SET_BTN_CLICK, false, true));
  });

  prompt_ = addBar(PROMPT_GROUND);
  promptLabel_ = prompt_->addRest(styles::YellowLabel_26_title);
  prompt_->setShown(false);

  infoList_ = add<CRMList<CRMRecommendListRenderer>>();
  infoList_->fillParent();
  infoList_->onTap = [this](const std::shared_ptr<ClientRecommendListData>& customer) {
    MyClientEvent event(MyClientEvent::CLICK_RECOMMEND_LIST);
    event.clickItme = customer;
    dispatchEvent(event);
  };
  setRecommendData({});
  askForArea();
}

std::shared_ptr<CRMLine> CRMRecommendView::addBar(QRgb ground) {
  const auto bar = add<CRMLine>();
  bar->setHeight(RECOMMEND_BAR_HEIGHT);
  bar->setBackgroundColor(ground);
  bar->setPadding(PlainRow::MARGIN, 0);
  return bar;
}

void CRMRecommendView::askForArea() {
  line_.ask<GetBrokerParamResp>(IMSocket::user(), &IUser::getBrokerParam, GetBrokerParamReq(),
                                [this](const Outcome<GetBrokerParamResp>& reply) {
                                  // last() needs a list that is not empty. If there are several
                                  // areas, the last one is shown; after a failure the text stays
                                  // as it was.
                                  if (reply && !reply->cond_data.isEmpty())
                                    businessAreaInfo_->setText(reply->cond_data.last().businessname);
                                });
}

void CRMRecommendView::setRecommendData(const std::vector<std::shared_ptr<ClientRecommendListData>>& customers) {
  infoList_->show(customers, "暂时没有推荐的客户");
}

void CRMRecommendView::setTargetTime(qint64 targetTime) {
  // The remaining time is computed from the clock on each tick instead of being counted down, so
  // late ticks do not add up. Steps shorter than a second keep the display from lagging noticeably
  // behind.
  countdown_.repeat(COUNTDOWN_STEP_MS, [this, targetTime] { countDown(targetTime - Clock::instance().ticks()); });
}

void CRMRecommendView::countDown(qint64 remainingMs) {
  // `residue` counts upwards, so the day is used up once it reaches `max`. With the initial
  // values, 0 and 0, this is already the case, so both need to be set before the countdown starts.
  const bool isUsedUp = residue >= max, isOver = remainingMs <= 0;
  if (isUsedUp)
    promptLabel_->setText("今天的客户已经推荐完了，明天再来吧。");
  else if (!isOver)
    promptLabel_->setText(minutesAndSeconds(remainingMs) + "内将不会有新的推荐，一会再来看看哦~");
  // While time remains, brokerstate decides; afterwards, the prompt stays only if the day is used
  // up. With `max` 5 and the time over, a `residue` of 5 keeps the note about tomorrow, while 3
  // hides the prompt. It is hidden for a VIP in either case.
  prompt_->setShown(!isVip && (isOver ? isUsedUp : brokerstate));
  // The final state is set before the timer stops. Later changes to the fields show only after
  // another setTargetTime().
  if (isOver) countdown_.stop();
}

}  // namespace velmora

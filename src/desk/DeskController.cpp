/*
 * Connects a desk to the rest of the app: take() remembers the desk, attaches the handlers for its
 * taps and requests yesterday's figures. Most handlers call opening(), so that the derived
 * controller can react, and then broadcast the event that opens the screen. The desk is held
 * weakly, so answers that arrive late look it up through view() and do nothing if it is gone.
 */
#include "desk/DeskController.h"

#include "desk/CommonToolsGroupCom.h"
#include "desk/DeskEvents.h"
#include "events/ChatEvent.h"
#include "events/MainScreenEvents.h"
#include "events/SessionEvents.h"
#include "imsocket/IMSocket.h"
#include "model/Config.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/tabs/TarvikTabNavigator.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int FOOTPRINT_TAB = 2, RECOMMEND_TAB = 3;  // sub-tabs for SET_MAININTERFACE_TAB_INDEX

}  // namespace

std::shared_ptr<Element> DeskController::deskTab() {
  const auto tabs = TarvikTabNavigatorInstance::getInstance("mainInterface");
  return tabs ? tabs->getViewWithName("deskView") : nullptr;
}

void DeskController::take(const std::shared_ptr<DeskScreen>& desk) {
  using This = DeskController;
  // Must come before statusImgJudge() and askYesterday(), which find the desk through view().
  deskView_ = desk;
  broadcast(IMEvent::HIDE_LOGIN_VIEW);
  desk->publishBtn->addEventListener(TouchEvent::CLICK, listener(this, &This::onPublicBtnClick));
  desk->pvLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onPvLabelClick));
  desk->recLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onRecLabelClick));
  desk->chatLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onChatLabelClick));
  desk->addEventListener(HouseEvents::HOUSE_TOOLS_CLICK, listener(this, &This::houseToolsClickHandler));
  desk->addEventListener(HouseEvents::HOUSE_BROKER_CLICK, listener(this, &This::houseBrokerClickHandler));
  statusImgJudge(userInfo->status);
  askYesterday();
}

void DeskController::askYesterday() {
  vipBrokerManager->getIssueInfo(bound([this](const Outcome<VipGetIssueInfoResp>& figures) {
    // After a failure, the desk keeps the figures it already shows.
    if (!figures) return DLogger::log("拉取用户发布帖子信息失败");
    if (const auto desk = view()) desk->setYesterday(figures->yesterdayAddCount, figures->yesterdayVisitCount);
  }));
}

void DeskController::askCounts(const Reply<GetRecommendCountResp>& reply) {
  // Used twice, for the request now and for the one after each later login, and therefore holds
  // its own copy of `reply`. Once the desk is gone, a reconnection sends nothing.
  const auto ask = [this, reply] {
    if (!view()) return;
    counts_.cancel();  // a late answer to the previous request would replace the answer to this one
    // Pass the reply on a moment later, after notices of new visitors that came with it. The reply already counts these
    // visitors: if their notices were handled afterwards, the desk would count them twice.
    counts_.ask<GetRecommendCountResp>(
        IMSocket::vip(), &IVip::getRecommendCount, GetRecommendCountReq(),
        [reply](const auto& told) { callLater(0, UserSession::instance().bound([=] { reply(told); })); });
  };
  ask();
  lineIsBack_ = Framework::listen(IMEvent::LOGIN_SUCC_COMPLETE, ask);
}

void DeskController::askCheckInState() {
  ILocationManager& location = PlatformManager::instance().locationManager();
  // An empty city serves as the sign that no position has been obtained yet.
  if (location.city.isEmpty()) location.getNowLocation();
  checkInOffer->deskShown(view());
}

void DeskController::statusImgJudge(int status) {
  const auto desk = view();
  // The result is empty for a status that means neither online nor offline; the desk then keeps
  // its present mark.
  const auto isOnline = NetStateTip::isOnline(status);
  if (desk && isOnline) desk->setIsOnline(*isOnline);
}

void DeskController::onPublicBtnClick(EventObject&) {
  // The message appears only if the app is offline and publishesOffline_ is not set; in the other
  // three cases publish() is called.
  userInfo->isOffline() && !publishesOffline_ ? AlertView::say(Config::SERVER_FAIL_TEXT) : publish();
}

void DeskController::onPvLabelClick(EventObject&) {
  opening(VISITORS);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("myClientTab"), FOOTPRINT_TAB);
}

void DeskController::onRecLabelClick(EventObject&) {
  opening(RECOMMENDATIONS);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("myClientTab"), RECOMMEND_TAB);
}

void DeskController::onChatLabelClick(EventObject&) {
  opening(CHATS);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("contactBoostTab"));
}

void DeskController::houseToolsClickHandler(HouseEvents& event) {
  // The pointer form of any_cast gives null for another type instead of throwing. The id must be
  // stored as a QString: a plain character pointer would be ignored, as is an id that matches none
  // of the tools.
  const auto* const tool = std::any_cast<QString>(&event.data);
  if (!tool) return;
  if (*tool == CommonToolsGroupCom::IMAGE_ASSISTANT) {
    opening(IMAGE_ASSISTANT);
    broadcast(IMEvent::ENTER_IMAGEASSISTANT_VIEW, 1);
  } else if (*tool == CommonToolsGroupCom::MORTGAGE) {
    opening(MORTGAGE);
    broadcast(IMEvent::ENTER_MORTGAGECALCULATOR_VIEW);
  } else if (*tool == CommonToolsGroupCom::TAX) {
    opening(TAX);
    broadcast(IMEvent::ENTER_TAXCALCULATOR_VIEW);
  }
}

// Unlike the other entries, this one does not go through opening(): it sends its usage report
// itself, the same for all desks.
void DeskController::houseBrokerClickHandler(EventObject&) {
  ReportLog::report(HouseReportLogData::HOUSE_DESKVIEW_QD_CLICK);
  broadcast(HouseEvent::SHOW_BROKER_REGISTRATION_EVENT);
}

}  // namespace velmora

#include "shell/workbench/BaseDeskViewController.h"

#include "desk/BrokerRegistrationManager.h"
#include "desk/CommonToolsGroupCom.h"
#include "events/ReportLogData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/sign/ISign.h"
#include "imsocket/user/IUser.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "model/DictionaryKey.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "platform/PlatformManager.h"
#include "services/passport/PPUManager.h"
#include "shell/main/MainInterface.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/MsglogProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/ReportLog.h"

namespace velmora {

void BaseDeskViewController::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    isHouseBroker = 0;
    UnReadNews& news = UnReadNews::getInstance();
    news.baseDeskPrintNum = 0;
    news.baseDeskRecommendNum = 0;
  });
}

void BaseDeskViewController::report(const char* key) const {
  ReportLog::startReport(userInfo->selfUid, key);
}

void BaseDeskViewController::showBaseDeskView() {
  broadcast(IMEvent::HIDE_LOGIN_VIEW);
  const auto tabs = TarvikTabNavigatorInstance::getInstance(MainInterface::NAVIGATOR);
  const auto desk = tabs ? std::dynamic_pointer_cast<BaseDeskView>(tabs->getViewWithName("deskView")) : nullptr;
  if (!desk) return;
  baseDeskView = desk;
  listen(*desk);
  desk->setUserInfo(userInfo);
  desk->setUserName(userInfoManager->getMyShowName());
  statusImgJudge(userInfo->status);
  desk->publishBtn->setVisible(true);
  askFigures();
  if (userInfo->industryId == BaseIdentityChooseType::HOUSE) askHouseData();
}

void BaseDeskViewController::listen(BaseDeskView& desk) {
  using This = BaseDeskViewController;
  desk.publishBtn->addEventListener(TouchEvent::CLICK, listener(this, &This::onPublish));
  desk.pvLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onVisitors));
  desk.recLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onRecommendations));
  desk.chatLabel->addEventListener(TouchEvent::CLICK, listener(this, &This::onChats));
  desk.addEventListener(ClassifyBtnEvent::CLICK, listener(this, &This::onPosts));
  desk.addEventListener(ClassifyBtnEvent::SHOW_JJ_VIEW, listener(this, &This::onBoard));
  desk.addEventListener(ClassifyBtnEvent::SHOW_CUSTOMER_VIEW, listener(this, &This::onCustomers));
  desk.addEventListener(HouseEvents::HOUSE_TOOLS_CLICK, listener(this, &This::onTool));
  desk.addEventListener(HouseEvents::HOUSE_BROKER_CLICK, listener(this, &This::onCheckIn));
}

void BaseDeskViewController::askFigures() {
  vipBrokerManager->getIssueInfo(bound([this](int code, const SocketDataAgent& agent) {
    const auto* const reply = agent.as<VipGetIssueInfoResp>();
    const bool known = code == APIErrorCode::SUCCESS && reply;
    if (!known) ReportLog::mtrace("拉取用户发布帖子信息失败");
    if (const auto desk = view())
      desk->setYesterday(known ? reply->yesterdayAddCount : 0, known ? reply->yesterdayVisitCount : 0);
  }));
  GetRecommendCountReq counts;
  counts.retryCount = 3;
  line_.ask<GetRecommendCountResp>(IMSocket::vip(), &IVip::getRecommendCount, counts, [](const auto& counted) {
    UnReadNews& news = UnReadNews::getInstance();
    news.baseDeskRecommendNum = counted ? counted->recommend_count : -1;
    news.baseDeskPrintNum = counted ? counted->remind_count : -1;
  });
  line_.ask<GetPostCountResp>(IMSocket::user(), &IUser::getPostCount, GetPostCountReq(), [this](const auto& posts) {
    if (const auto desk = view()) desk->setPostCount(posts ? QString::number(posts->count) : "--");
  });
}

void BaseDeskViewController::askHouseData() {
  ILocationManager& location = PlatformManager::instance().locationManager();
  if (location.city.isEmpty()) {
    location.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                               listener(this, &BaseDeskViewController::onLocation));
    location.getNowLocation();
  }
  line_.ask<GetStateResp>(IMSocket::sign(), &ISign::getState, GetStateReq(), [](const auto& state) {
    if (state) BrokerRegistrationManager::getInstance().setBrokerStateData(std::make_shared<GetStateResp>(*state));
  });
  const auto typeOf = [](const Json& page) { return page["utype"].toInt(); };
  web_.get("/house/getusertype").readPage(typeOf, [this](const Outcome<int>& type) {
    if (type)
      isHouseBroker = *type;
    else if (type.failure().code != ResultCode::FAIL_SERVER)
      ReportLog::mtrace("请求是否为房地商家数据失败:ioError");
  });
}

void BaseDeskViewController::onLocation(EventObject&) {
  ILocationManager& location = PlatformManager::instance().locationManager();
  if (location.vo)
    location.removeEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                                  listener(this, &BaseDeskViewController::onLocation));
}

void BaseDeskViewController::statusImgJudge(int status) {
  const auto desk = view();
  if (!desk) return;
  const bool asleep =
      PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS && !navigator().appIsActivate;
  if (status == UserInfo::OFFLINE && asleep) return;
  desk->setIsOnline(status == UserInfo::ONLINE || status == UserInfo::INVISIBLE);
}

void BaseDeskViewController::getRecentInfo() {
  WorkBenchData& data = WorkBenchData::getInstance();
  if (const auto visitors = ClientFootprintProxy::getInstance().check_Footprint(); !visitors.empty())
    data.fangKeName = visitors.back().showname;

  const auto message = MsglogProxy::getInstance().lastReceived();
  const auto recommended = UserRecommendProxy::getInstance().check_UserRecommend();
  if (message || !recommended.empty()) {
    const bool isMessage = message && (recommended.empty() || message->time_msg >= recommended.back().time);
    const QString uid = isMessage ? message->uid : recommended.back().fromuid;
    if (const auto partner = userInfoManager->getFriend(uid)) data.chatName = partner->showName.value();
  }

  const auto notices = PushNotifyProxy::getInstance().check_Notify();
  if (const auto newest = WorkBenchData::objectToClientRecommendData(notices.empty() ? nullptr : &notices.back()))
    data.operateTuiJiangInfo(*newest);
}

// Taps

void BaseDeskViewController::onPublish(EventObject&) {
  if (userInfo->isOffline()) {
    const auto alert = std::make_shared<AlertView>();
    alert->setAlertText(Config::SERVER_FAIL_TEXT);
    return alert->show();
  }
  report(ReportLogData::BASEDESKVIEW_PUBLISH_CLICK);
  const int trade = userInfo->industryId;
  if (trade == BaseIdentityChooseType::HOUSE || trade == BaseIdentityChooseType::CAR) return enterPublication(trade);
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{BaseIdentityChooseType::HOUSE, "房产"}, {BaseIdentityChooseType::CAR, "二手车"}},
               bound([this](int chosen) { enterPublication(chosen); }));
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, true);
}

void BaseDeskViewController::enterPublication(int trade) {
  const bool isCar = trade == BaseIdentityChooseType::CAR;
  const int membership = isCar ? QrnFatherType::QRN_FATHER_TYPE_QICHE : QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
  const bool isMember = userInfo->industryId == trade && vipUserInfo->isVipBroker && vipUserInfo->vipType == membership;
  broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, isMember,
            QString(isCar ? DictionaryKey::POST_TYPE_SHC : DictionaryKey::POST_TYPE_HOUSE));
}

void BaseDeskViewController::onVisitors(EventObject&) {
  report(ReportLogData::BASEDESKVIEW_VISITOR_CLICK);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("myClientTab"), 2);
}

void BaseDeskViewController::onRecommendations(EventObject&) {
  report(ReportLogData::BASEDESKVIEW_RECOMMEND_CLICK);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("myClientTab"), 3);
}

void BaseDeskViewController::onChats(EventObject&) {
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("contactBoostTab"));
}

void BaseDeskViewController::onPosts(ClassifyBtnEvent& event) {
  if (!event.data) return;
  report(ReportLogData::BASEDESKVIEW_MYPOSTS_CLICK);
  // Without the cookie the user is told why by now.
  if (PPUManager::getinstance().ppuValue().isNull()) return;
  broadcast(IMEvent::SHOW_POST_LIST_VIEW, event.data, 0, true, std::shared_ptr<PostLstData>(), isHouseBroker);
}

void BaseDeskViewController::onTool(HouseEvents& event) {
  const auto* const tool = std::any_cast<QString>(&event.data);
  if (!tool) return;
  if (*tool == CommonToolsGroupCom::IMAGE_ASSISTANT) broadcast(IMEvent::ENTER_IMAGEASSISTANT_VIEW, 1);
  if (*tool == CommonToolsGroupCom::MORTGAGE) {
    report(ReportLogData::BASEDESKVIEW_CALCULATOR_CLICK);
    broadcast(IMEvent::ENTER_MORTGAGECALCULATOR_VIEW);
  }
  if (*tool == CommonToolsGroupCom::TAX) {
    report(ReportLogData::BASEDESKVIEW_TAX_CALCULATOR_CLICK);
    broadcast(IMEvent::ENTER_TAXCALCULATOR_VIEW);
  }
}

void BaseDeskViewController::onCheckIn(EventObject&) {
  report(HouseReportLogData::HOUSE_DESKVIEW_QD_CLICK);
  broadcast(HouseEvent::SHOW_BROKER_REGISTRATION_EVENT);
}

}  // namespace velmora

/*
 * Shows the desk, fills it with the user's name and figures, and turns taps into usage reports and
 * broadcasts. Showing the desk starts requests whose answers arrive later and independently: two
 * counts go to the shared UnReadNews, the post count goes to the view, and the kind of house
 * merchant waits in isHouseBroker until onPosts() sends it along. getRecentInfo() works apart from
 * this and copies rows of the local database into the shared WorkBenchData. When a session ends,
 * the figures and the kind are reset.
 */
#include "shell/workbench/BaseDeskViewController.h"

#include "contacts/CustomerName.h"
#include "events/PostingEvents.h"
#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "model/DictionaryKey.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
#include "services/passport/PPUManager.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/MsglogProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/ReportLog.h"

namespace velmora {

void BaseDeskViewController::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    // Only askHouseData() sets this, and it runs for the house trade alone. Without the reset, a
    // next user of another trade would keep the former user's kind.
    isHouseBroker = 0;
    UnReadNews& news = UnReadNews::getInstance();
    news.baseDeskPrintNum = 0;
    news.baseDeskRecommendNum = 0;
  });
}

void BaseDeskViewController::showBaseDeskView() {
  const auto desk = show<BaseDeskView>();
  if (!desk) return;
  using This = BaseDeskViewController;
  desk->addEventListener(ClassifyBtnEvent::CLICK, listener(this, &This::onPosts));
  desk->addEventListener(ClassifyBtnEvent::SHOW_JJ_VIEW, listener(this, &This::onBoard));
  desk->addEventListener(ClassifyBtnEvent::SHOW_CUSTOMER_VIEW, listener(this, &This::onCustomers));
  desk->setUserInfo(userInfo);
  desk->setUserName(userInfoManager->getMyShowName());
  askFigures();
  if (userInfo->industryId == BaseIdentityChooseType::HOUSE) askHouseData();
}

void BaseDeskViewController::askFigures() {
  askCounts([](const auto& counted) {
    UnReadNews& news = UnReadNews::getInstance();
    // A failed request stores -1, which cannot be mistaken for a real count of 0.
    news.baseDeskRecommendNum = counted ? counted->recommend_count : -1;
    news.baseDeskPrintNum = counted ? counted->remind_count : -1;
  });
  askPostCount();
}

void BaseDeskViewController::askPostCount() {
  // This method is public, so it may be called while there is no desk to fill.
  if (!view()) return;
  postCount_.cancel();  // a late answer to an earlier request would replace the newer count
  postCount_.ask<GetPostCountResp>(IMSocket::user(), &IUser::getPostCount, GetPostCountReq(),
                                   [this](const auto& posts) {
                                     // The view is looked up again, since the desk may have been
                                     // closed or replaced while the request was under way. After a
                                     // failure, the desk keeps the count it shows.
                                     const auto desk = view<BaseDeskView>();
                                     if (desk && posts) desk->setPostCount(QString::number(posts->count));
                                   });
}

void BaseDeskViewController::askHouseData() {
  askCheckInState();
  const auto typeOf = [](const Json& page) { return page["utype"].toInt(); };
  web_.get("/house/getusertype").readPage(typeOf, [this](const Outcome<int>& type) {
    // After a failure isHouseBroker keeps its value, which is 0 unless an earlier request in this
    // session succeeded.
    if (type)
      isHouseBroker = *type;
    else if (type.failure().code != ResultCode::FAIL_SERVER)
      DLogger::log("请求是否为房地商家数据失败:ioError");
  });
}

void BaseDeskViewController::getRecentInfo() {
  WorkBenchData& data = WorkBenchData::getInstance();
  if (const auto visitors = ClientFootprintProxy::getInstance().newest(1); !visitors.empty())
    data.fangKeName = customerName(*userInfo, visitors.front().fromuid, visitors.front().showname);

  const auto message = MsglogProxy::getInstance().lastReceived();
  const auto recommended = UserRecommendProxy::getInstance().newest(1);
  if (message || !recommended.empty()) {
    // The newer of the two wins, and the message wins a tie: with both at 500 the message is
    // taken, with the recommendation at 501 the recommendation. If there is no message, the
    // condition above guarantees that `recommended` has a row, so back() is valid.
    const bool isMessage = message && (recommended.empty() || message->time >= recommended.back().time);
    const QString uid = isMessage ? message->uid : recommended.back().fromuid;
    if (const auto partner = userInfoManager->getFriend(uid)) data.showChatPartner(partner);
  }

  const auto notices = PushNotifyProxy::getInstance().check_Notify();
  if (const auto newest = WorkBenchData::objectToClientRecommendData(notices.empty() ? nullptr : &notices.back()))
    data.operateTuiJiangInfo(*newest);
}

// Handlers of taps

void BaseDeskViewController::publish() {
  ReportLog::report(ReportLogData::BASEDESKVIEW_PUBLISH_CLICK);
  const int trade = userInfo->industryId;
  // Merchants of these two trades skip the sheet, as their kind of post is already clear.
  if (trade == BaseIdentityChooseType::HOUSE || trade == BaseIdentityChooseType::CAR) return enterPublication(trade);
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->offer({{BaseIdentityChooseType::HOUSE, "房产"}, {BaseIdentityChooseType::CAR, "二手车"}},
               bound([this](int chosen) { enterPublication(chosen); }));
  sheet->show(PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN, true);
}

void BaseDeskViewController::enterPublication(int trade) {
  const bool isCar = trade == BaseIdentityChooseType::CAR;
  const int membership = isCar ? QrnFatherType::QRN_FATHER_TYPE_QICHE : QrnFatherType::QRN_FATHER_TYPE_FANGCHAN;
  // All three conditions must fit the chosen kind of post. A user who picked it in the sheet has
  // another trade, so for them this is false whatever their membership.
  const bool isMember = userInfo->industryId == trade && vipUserInfo->isVipBroker && vipUserInfo->vipType == membership;
  broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, isMember,
            QString(isCar ? DictionaryKey::POST_TYPE_SHC : DictionaryKey::POST_TYPE_HOUSE));
}

void BaseDeskViewController::opening(Entry entry) {
  if (entry == VISITORS) ReportLog::report(ReportLogData::BASEDESKVIEW_VISITOR_CLICK);
  if (entry == RECOMMENDATIONS) ReportLog::report(ReportLogData::BASEDESKVIEW_RECOMMEND_CLICK);
  if (entry == MORTGAGE) ReportLog::report(ReportLogData::BASEDESKVIEW_CALCULATOR_CLICK);
  if (entry == TAX) ReportLog::report(ReportLogData::BASEDESKVIEW_TAX_CALCULATOR_CLICK);
}

void BaseDeskViewController::onPosts(ClassifyBtnEvent& event) {
  if (!event.data) return;
  ReportLog::report(ReportLogData::BASEDESKVIEW_MYPOSTS_CLICK);
  // If the passport cookie is missing, ppuValue() has told the merchant the reason, as far as it is known.
  if (PPUManager::getinstance().ppuValue().isNull()) return;
  // The kind is sent as it is at this moment: a tap before the answer to askHouseData() sends 0.
  broadcast(IMEvent::SHOW_POST_LIST_VIEW, event.data, 0, true, std::shared_ptr<PostLstData>(), isHouseBroker);
}

}  // namespace velmora

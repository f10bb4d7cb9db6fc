#include "chat/leads/recommended/ZhiNengTuiJianListModel.h"

#include "chat/hub/RecentMessageListData.h"
#include "chat/leads/LeadEvents.h"
#include "chat/leads/LeadNotices.h"
#include "events/ChatEvent.h"
#include "events/SettingsEvents.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "model/FeaturesVO.h"
#include "sql/proxy/MarkProxy.h"
#include "sql/proxy/PushNotifyProxy.h"

namespace velmora {
namespace {

constexpr char LIST_GUIDE_MARK[] = "zntj_view_guide";

}  // namespace

ZhiNengTuiJianListModel::ZhiNengTuiJianListModel() {
  using namespace ChatListEvent;
  using Customer = std::shared_ptr<ZNTJListData>;
  serve(INIT_ZHINENGTUIJIAN_LIST_DATA, &ZhiNengTuiJianListModel::load);
  serve(CLICK_ZHINENGTUIJIAN_LIST,
        [this](const Customer& customer) { broadcast(SHOW_ZHINENGTUIJIAN_DETAILS_VIEW, customer); });
  serve(ENTER_CHAT_VIEW, [this](const Customer& customer) { return openChat({.partner = contactOf(customer->uid)}); });
  serve(DELETE_ZNTJ_INFO,
        [this](const Customer& customer) { return outcomeOf(sqlManager->pushNotify_del(customer->time)); });
  serve(CLICK_ZHINENGTUIJIAN_SET, [this] { broadcast(IMEvent::SHOW_RECOMMEND_SETTING_VIEW); });
  serve(CLICK_ZHINENGTUIJIAN_HELP,
        [this] { broadcast(ChatEvent::SHOW_FEATRUES_DETAIL_EVENT, FeaturesVO::recommendHelp()); });
  serve(CHECK_ZNTJ_GUIDE_STATE, [] { return MarkProxy::getInstance().markOnce(LIST_GUIDE_MARK); });
  serve(GET_ZHINENGTUIJIAN_PEIZHI, [this] { return userInfoManager->getRecommendInfo(); });
  serve(GET_BUSINESS_AREA, &ZhiNengTuiJianListModel::askForBusinessArea);
}

Recommendations ZhiNengTuiJianListModel::load() {
  Recommendations customers;
  QStringList uids;
  for (const ClientRecommendData& stored : sqlManager->pushNotify_get()) {
    const auto notice = RecommendNotice::read(stored.recommendData);
    if (!notice) continue;
    ZNTJListData& customer = *customers.emplace_back(std::make_shared<ZNTJListData>());
    const auto contact = contactOf(notice->uid);
    customer.uid = notice->uid;
    customer.showName = notice->uName;
    customer.isOnline = contact && contact->isOnline();
    customer.time = stored.time;
    customer.catentryId = notice->catentryId;
    customer.catentryName = notice->catentryName;
    customer.regionName = notice->regionName;
    customer.localName = notice->localName;
    customer.communityName = notice->xiaoqu;
    customer.price = notice->price.contains("元") ? notice->price : "面议";
    customer.isPush = stored.isPush == 1;
    customer.isHouseVip = vipInfo->isHouseVipBroker;
    uids += notice->uid;
  }
  fetchContacts(uids, ChatListEvent::REFRESH_ZNTJ_LIST);
  if (const auto rows = PushNotifyProxy::getInstance().check_Notify(); !rows.empty())
    RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_ZHINENGTUIJIAN, rows.back().id);
  userInfoManager->cleanRecommendMsgNum();
  return customers;
}

void ZhiNengTuiJianListModel::askForBusinessArea(const Answer<QString>& answer) {
  line_.ask<GetBrokerParamResp>(IMSocket::user(), &IUser::getBrokerParam, GetBrokerParamReq(),
                                [answer](const auto& told) {
                                  if (!told) return answer(told.failure());
                                  if (told->cond_data.empty()) return answer(Failure{ResultCode::FAIL_SERVER_DATA});
                                  answer(told->cond_data.back().businessname);
                                });
}

}  // namespace velmora

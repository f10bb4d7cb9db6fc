#include "chat/leads/selected/YongHuTuiJianListModel.h"

#include "chat/hub/RecentMessageListData.h"
#include "chat/leads/LeadEvents.h"
#include "contacts/CustomerName.h"
#include "sql/proxy/UserRecommendProxy.h"

namespace velmora {

YongHuTuiJianListModel::YongHuTuiJianListModel() {
  using namespace ChatListEvent;
  serve(INIT_YONGHUTUIJIAN_LIST_DATA, &YongHuTuiJianListModel::load);
  serve(CLICK_YONGHUTUIJIAN_LIST, &YongHuTuiJianListModel::chatWith);
  serve(DELETE_YHTJ_INFO, [](const std::shared_ptr<YHTJListData>& customer) {
    return outcomeOf(UserRecommendProxy::getInstance().del_UserRecommend(customer->time));
  });
}

SelectedCustomers YongHuTuiJianListModel::load() {
  SelectedCustomers customers;
  QStringList uids;
  qint64 newest = 0;
  for (const UserRecommendRow& stored : UserRecommendProxy::getInstance().check_UserRecommend()) {
    YHTJListData& customer = *customers.emplace_back(std::make_shared<YHTJListData>());
    const auto contact = contactOf(stored.fromuid);
    customer.fromUid = stored.fromuid;
    customer.showName = customerName(*userInfoManager->userInfo, stored.fromuid, stored.showname);
    customer.isOnline = contact && contact->isOnline();
    customer.message = stored.message;
    customer.time = stored.time;
    customer.markread = stored.markread;
    uids += stored.fromuid;
    newest = std::max(newest, stored.id);
  }
  std::ranges::sort(customers, std::greater(), &YHTJListData::time);
  fetchContacts(uids, ChatListEvent::REFRESH_YHTJ_LIST);
  RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, newest);
  RecentMessageListData::getInstance().updataNewMsgRmaind(RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, false);
  userInfoManager->cleanUserRecommendMsgNum();
  return customers;
}

Outcome<Nothing> YongHuTuiJianListModel::chatWith(const std::shared_ptr<YHTJListData>& customer) {
  const ChatViewInfo::SelectedCustomer card{customer->message, customer->markread, customer->time};
  const Outcome<Nothing> opened = openChat({.partner = contactOf(customer->fromUid), .yhtjData = card});
  if (opened) {
    UserRecommendProxy::getInstance().update_UserRecommend(customer->time, "markread", 1);
    userInfoManager->cleanUserRecommendMsgNum();
  }
  return opened;
}

}  // namespace velmora

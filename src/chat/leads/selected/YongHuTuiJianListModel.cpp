#include "chat/leads/selected/YongHuTuiJianListModel.h"

#include "chat/hub/RecentMessageListData.h"
#include "contacts/CustomerName.h"
#include "events/ChatListEvent.h"
#include "sql/proxy/UserRecommendProxy.h"

namespace velmora {

YongHuTuiJianListModel::YongHuTuiJianListModel() {
  using namespace ChatListEvent;
  serve(INIT_YONGHUTUIJIAN_LIST_DATA, &YongHuTuiJianListModel::load);
  serve(CLICK_YONGHUTUIJIAN_LIST, &YongHuTuiJianListModel::chatWith);
  serve(DELETE_YHTJ_INFO, [](const std::shared_ptr<YHTJListData>& customer) {
    UserRecommendProxy& table = UserRecommendProxy::getInstance();
    std::vector<qint64> times;
    for (const UserRecommendRow& row : table.check_UserRecommendByUid(customer->fromUid)) times.push_back(row.time);
    return outcomeOf(table.deleteUserRecommends(times));
  });
}

SelectedCustomers YongHuTuiJianListModel::load() {
  SelectedCustomers customers;
  QStringList uids;
  qint64 newest = 0;
  for (const UserRecommendRow& stored : UserRecommendProxy::getInstance().check_UserRecommend()) {
    newest = std::max(newest, stored.id);
    const auto known = std::ranges::find(customers, stored.fromuid, &YHTJListData::fromUid);
    const bool isNew = known == customers.end();
    YHTJListData& customer = isNew ? *customers.emplace_back(std::make_shared<YHTJListData>()) : **known;
    if (isNew || stored.markread == -1) customer.markread = stored.markread;
    customer.message = stored.message;
    customer.time = stored.time;
    if (!isNew) continue;
    const auto contact = contactOf(stored.fromuid);
    customer.fromUid = stored.fromuid;
    customer.showName = customerName(*userInfoManager->userInfo, stored.fromuid, stored.showname);
    customer.isOnline = contact && contact->isOnline();
    uids += stored.fromuid;
  }
  std::ranges::sort(customers, std::greater(), &YHTJListData::time);
  fetchContacts(uids, ChatListEvent::REFRESH_YHTJ_LIST);
  RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, newest);
  RecentMessageListData::getInstance().updataNewMsgRmaind(RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, false);
  userInfoManager->cleanUserRecommendMsgNum();
  return customers;
}

Outcome<Nothing> YongHuTuiJianListModel::chatWith(const std::shared_ptr<YHTJListData>& customer) {
  ChatViewInfo::SelectedCustomer card{customer->message, 1};
  for (const UserRecommendRow& row : UserRecommendProxy::getInstance().check_UserRecommendByUid(customer->fromUid)) {
    if (row.markread != -1) continue;
    if (std::exchange(card.markread, -1) == -1) card.earlier.push_back({card.message, card.time});
    card.message = row.message;
    card.time = row.time;
  }
  const Outcome<Nothing> opened = openChat({.partner = contactOf(customer->fromUid), .yhtjData = card});
  if (opened) {
    UserRecommendProxy::getInstance().update_UserRecommendByUid(customer->fromUid, "markread", 1);
    userInfoManager->cleanUserRecommendMsgNum();
  }
  return opened;
}

}  // namespace velmora

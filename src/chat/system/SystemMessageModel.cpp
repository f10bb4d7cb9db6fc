#include "chat/system/SystemMessageModel.h"

#include "chat/ChatReports.h"
#include "events/IMEvent.h"
#include "model/UnReadNews.h"
#include "ui/alerts/AlertView.h"
#include "utils/ReportLog.h"

namespace velmora {

void SystemMessageModel::onCreated() {
  using namespace SystemMessageEvent;
  serve(SEE_MESSAGES, &SystemMessageModel::see);
  serve(OPEN_MESSAGE, &SystemMessageModel::open);
  serve(DELETE_MESSAGE, &SystemMessageModel::remove);
  serve(IS_FRIEND, [this](const QString& uid) {
    const auto known = userInfoManager->getFriend(uid);
    return known && known->tid != UserInfoManager::STRANGERS;
  });
  serve(ANSWER_REQUEST, [this](const FriendRequestAnswer& said, auto answer) {
    const auto answered = [=, this](const Outcome<Nothing>& done) {
      answer(done);  // first: the screen closes with its message
      if (!done) return AlertView::say(done.failure().text);
      if (said.ackVal == FriendAddAckVal::VAL_AGREEADD)
        AlertView::say("您已经同意并添加" + said.request->showname + "为好友");
      remove(said.request);
    };
    friendManager->agreeAddFriend(said.request->fromUid, said.ackVal, said.reason, bound(answered));
  });
  serve(ADD_SENDER, [this](const Message& message) {
    adding_ = message;
    broadcast(IMEvent::ADD_FRIEND_BY_UID, message->fromUid);
  });
}

void SystemMessageModel::onRequestTaken(const QString& uid) {
  if (const Message message = adding_.lock(); message && message->fromUid == uid) remove(message);
}

std::shared_ptr<ListOf<SystemMessage>> SystemMessageModel::see() {
  ReportLog::mtrace("显示系统消息TAB");
  ReportLog::startReport(userInfo->selfUid, ReportLogData::USE_SYSTEMMSGVIEW);
  if (auto& unread = UnReadNews::getInstance().systemNewsNum; unread > 0) {
    unread = 0;
    notificationManager->clearAllNotification(NotificationExtentionManager::SYSTEM_MESSAGE);
  }
  return userInfo->systemMsgListData;
}

void SystemMessageModel::open(const Message& message) {
  message->markread = 1;
  userInfoManager->upadateSystamMessageMarked(message);
  broadcast(IMEvent::SHOW_SYSTEM_MESSAGE_DETAIL, message);
}

void SystemMessageModel::remove(const Message& message) {
  userInfoManager->deleteSystemMessage(message);
  broadcast(SystemMessageEvent::MESSAGE_DELETED, message);
}

}  // namespace velmora

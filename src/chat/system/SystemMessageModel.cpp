/*
 * Answers the requests of the system message screens and reports the results as events. A deletion
 * can come from the merchant, from an answered friend request or from a friend request sent to a
 * sender. All three end in remove(), so listeners need to know only one event.
 */
#include "chat/system/SystemMessageModel.h"

#include "chat/friends/FriendEvents.h"
#include "chat/hub/RecentMessageListData.h"
#include "model/UnReadNews.h"

namespace velmora {

void SystemMessageModel::onCreated() {
  using namespace SystemMessageEvent;
  serve(SEE_MESSAGES, &SystemMessageModel::see);
  serve(OPEN_MESSAGE, &SystemMessageModel::open);
  serve(DELETE_MESSAGE, &SystemMessageModel::remove);
  serve(IS_FRIEND, [this](const QString& uid) {
    // A uid without a contact counts as no friend.
    const auto known = userInfoManager->getFriend(uid);
    return known && known->tid != UserInfoManager::STRANGERS;
  });
  Changes::instance()
      .define(ANSWER_REQUEST,
              [this](const FriendRequestAnswer& said, const auto& reply) {
                friendManager->agreeAddFriend(said.request->fromUid, said.ackVal, said.reason, reply);
              })
      .to([](const FriendRequestAnswer& said) {
        // The message id is part of the target, so two requests from one sender stay apart: uid
        // "12" with messages 7 and 8 gives "12/7" and "12/8".
        return ChangeTarget{said.request->fromUid + '/' + QString::number(said.request->id), said.request->showname};
      })
      .repeatable()
      .then([this](const FriendRequestAnswer& said, Nothing) {
        if (said.ackVal != FriendAddAckVal::VAL_AGREEADD) return remove(said.request);
        // The sender may have made several requests: delete them all.
        for (const Message& message : userInfo->systemMsgListData->toVector())
          if (message->type == SystemMessageType::FRIEND_ADD && message->fromUid == said.request->fromUid)
            remove(message);
      });
  serve(ADD_SENDER, [this](const Message& message) {
    // Set before the broadcast, so that it is in place if the request is taken at once. The weak
    // pointer does not keep a deleted message alive.
    adding_ = message;
    broadcast(IMEvent::ADD_FRIEND_BY_UID, message->fromUid);
  });
}

void SystemMessageModel::onRequestTaken(const FriendWish& wish, Nothing) {
  // A wish for another uid deletes nothing, nor does one that comes when the remembered message is
  // gone.
  if (const Message message = adding_.lock(); message && message->fromUid == wish.uid) remove(message);
}

std::shared_ptr<ListOf<SystemMessage>> SystemMessageModel::see() {
  if (auto& unread = UnReadNews::getInstance().systemNewsNum; unread > 0) {
    unread = 0;
    notificationManager->clearAllNotification(NotificationExtentionManager::SYSTEM_MESSAGE);
  }
  // The list runs from new to old, so index 0 is the newest message. An empty list has no id to
  // record.
  if (const auto newest = userInfo->systemMsgListData->value(0))
    RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_SYSTEMMESSAGE, newest->id);
  return userInfo->systemMsgListData;
}

void SystemMessageModel::open(const Message& message) {
  message->markread = 1;
  userInfoManager->upadateSystamMessageMarked(message);
  broadcast(IMEvent::SHOW_SYSTEM_MESSAGE_DETAIL, message);
}

void SystemMessageModel::remove(const Message& message) {
  // Deletes first, so that listeners to the event find the message already gone.
  userInfoManager->deleteSystemMessage(message);
  broadcast(SystemMessageEvent::MESSAGE_DELETED, message);
}

}  // namespace velmora

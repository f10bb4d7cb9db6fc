#include "zp/stream/JobSeekerChats.h"

#include "events/ChatEvent.h"
#include "model/Chat.h"

namespace velmora {

void JobSeekerChats::setChatViewData(const ZPChatVO& chat) {
  if (chat.uid.isEmpty()) return;
  const int turn = ++asked_;
  if (friendTempInfo->contactOf(chat.uid)) return open(chat);
  friendTempInfo->queryUserTempInfo({chat.uid}, bound([this, chat, turn](const FriendTempInfoManager::People&) {
                                      if (turn == asked_) open(chat);
                                    }));
}

void JobSeekerChats::open(const ZPChatVO& chat) {
  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = friendTempInfo->contactOf(chat.uid);
  if (!info->partner) return;
  if (!chat.job.isEmpty()) {
    info->partner->businessData = chat.resumeData();
    userInfoManager->updataFriend(info->partner);
  }
  broadcast(ChatEvent::SHOW_VIEW, info);
  userInfoManager->cleanFootprintMsgNum();
}

}  // namespace velmora

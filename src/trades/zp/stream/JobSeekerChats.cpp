/*
 * Opens a chat with a job seeker, and first looks the person up if they are no contact yet.
 * Requests are numbered, so an answer that arrives late cannot open a chat over a newer one.
 */
#include "zp/stream/JobSeekerChats.h"

#include "events/ChatEvent.h"
#include "model/Chat.h"

namespace velmora {

void JobSeekerChats::setChatViewData(const ZPChatVO& chat) {
  if (!chat.uid.isEmpty()) begin(chat, [](const Outcome<Nothing>&) {});
}

void JobSeekerChats::begin(const ZPChatVO& chat, const Reply<Nothing>& reply) {
  // Counts known contacts too, so they also outdate a running lookup. If A is looked up as 1 and B
  // is asked for as 2, the answer for A finds 1 != 2 and replies without opening anything.
  const int turn = ++asked_;
  if (friendTempInfo->contactOf(chat.uid)) return reply(open(chat));
  friendTempInfo->queryUserTempInfo({chat.uid}, bound([=, this](const FriendTempInfoManager::People&) {
                                      reply(turn == asked_ ? open(chat) : Nothing());
                                    }));
}

Outcome<Nothing> JobSeekerChats::open(const ZPChatVO& chat) {
  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = friendTempInfo->contactOf(chat.uid);
  // The lookup can end without a contact, so this is checked again here.
  if (!info->partner) return Failure{ResultCode::FAIL_SERVER_DATA};
  if (!chat.job.isEmpty()) {
    info->partner->businessData = chat.resumeData();
    userInfoManager->updataFriend(info->partner);
  }
  broadcast(ChatEvent::SHOW_VIEW, info);
  userInfoManager->cleanFootprintMsgNum();
  return Nothing();
}

}  // namespace velmora

/*
 * Fetches a job seeker's contact data and then broadcasts the event that shows the chat.
 * setChatViewData is begin with a hint on failure. The request number and the front screen, both
 * noted before the lookup, decide afterwards whether the chat still opens.
 */
#include "zp/stream/ZPFeedbackModel.h"

#include "events/ChatEvent.h"
#include "model/Chat.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

void ZPFeedbackModel::setChatViewData(const ZPChatVO& chat) {
  if (chat.uid.isEmpty()) return;
  begin(chat, [](const Outcome<Nothing>& opened) {
    if (!opened) showWarning(textOf(opened.failure()));
  });
}

void ZPFeedbackModel::begin(const ZPChatVO& chat, const Reply<Nothing>& reply) {
  const int turn = ++asked_;
  const std::weak_ptr<View> askedFrom = ViewNavigator::instance().currentView();
  friendTempInfo->find(chat.uid, bound([=, this](const Outcome<std::shared_ptr<Friend>>& found) {
                         const std::shared_ptr<View> screen = askedFrom.lock();
                         // After two quick requests, the first holds turn 1 while asked_ is 2, so
                         // only the second can open a chat. An outdated lookup that failed passes
                         // both branches below, so `found` is not dereferenced, and the reply is a
                         // success.
                         const bool hasGoneOn =
                             turn != asked_ || !screen || !ViewNavigator::instance().isInFront(*screen);
                         if (!found && !hasGoneOn) return reply(found.failure());
                         if (!hasGoneOn) open(*found, chat);
                         reply(Nothing());
                       }));
}

void ZPFeedbackModel::open(const std::shared_ptr<Friend>& seeker, const ZPChatVO& chat) {
  if (!chat.job.isEmpty()) {
    seeker->businessData = chat.resumeData();
    userInfoManager->updataFriend(seeker);
  }
  // The site has sent the invitation, and not as a chat message, so the chat does not contain it. Show a note instead.
  const QString note = chat.isInvited ? "对方已收到您的应聘邀请，打个招呼吧~" : QString();
  broadcast(ChatEvent::SHOW_VIEW, std::make_shared<ChatViewInfo>(ChatViewInfo{.partner = seeker, .note = note}));
  userInfoManager->cleanFootprintMsgNum();
}

}  // namespace velmora

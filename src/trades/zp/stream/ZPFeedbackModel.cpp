#include "zp/stream/ZPFeedbackModel.h"

#include "events/ChatEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/user/IUser.h"
#include "imsocket/user/UserCodes.h"
#include "model/Chat.h"
#include "model/Config.h"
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
  if (friendTempInfo->contactOf(chat.uid)) return reply(open(chat));
  const std::weak_ptr<View> askedFrom = ViewNavigator::instance().currentView();
  // Not through the contacts' queue, which says nothing of a failure and may answer long after the tap.
  UserQueryReq who;
  who.users = {{.uid = chat.uid}};
  who.fields = {std::begin(Config::friendQueryDefine), std::end(Config::friendQueryDefine)};
  who.queryType = UserQueryType::USER_QUERY_TYPE_OTHER;
  line_.ask<UserQueryResp>(IMSocket::user(), &IUser::query, who, [=, this](const Outcome<UserQueryResp>& found) {
    const std::shared_ptr<View> screen = askedFrom.lock();
    const bool hasGoneOn = turn != asked_ || !screen || !ViewNavigator::instance().isInFront(*screen);
    if (hasGoneOn) return reply(Nothing());
    if (!found) return reply(found.failure());
    for (const QueryUserInfo& profile : found->infos)
      userInfoManager->updataFriendTempInfo(FriendDataToSimpleFriend::getSimpleFriend(profile));
    reply(open(chat));
  });
}

Outcome<Nothing> ZPFeedbackModel::open(const ZPChatVO& chat) {
  const auto info = std::make_shared<ChatViewInfo>();
  info->partner = friendTempInfo->contactOf(chat.uid);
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

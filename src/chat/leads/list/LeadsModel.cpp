#include "chat/leads/list/LeadsModel.h"

#include "chat/talk/ChatController.h"

namespace velmora {

LeadsModel::LeadsModel() {
  serve(ChatListEvent::GET_FRIEND_BY_UID, [this](const QString& uid, const Answer<Nothing>& answer) {
    friendTempInfo->find(uid, [answer](const auto& found) { found ? answer(Nothing{}) : answer(found.failure()); });
  });
}

void LeadsModel::fetchContacts(const QStringList& uids, const Event<>& arrived) {
  QStringList unknown = uids;
  unknown.removeDuplicates();
  unknown.removeIf([this](const QString& uid) { return userInfoManager->hasFriend(uid); });
  friendTempInfo->queryUserTempInfo(
      unknown, bound([=, this](const auto&) {
        if (std::ranges::count_if(unknown, [this](const QString& uid) { return bool(contactOf(uid)); }) > 0)
          broadcast(arrived);
      }));
}

Outcome<Nothing> LeadsModel::openChat(const ChatViewInfo& info) {
  if (!info.partner || !ChatController::openFor(info)) return Failure{ResultCode::FAIL_CLIENT};
  return Nothing{};
}

Outcome<Nothing> LeadsModel::outcomeOf(bool succeeded) {
  if (!succeeded) return Failure{ResultCode::FAIL_SERVER_DATA};
  return Nothing{};
}

}  // namespace velmora

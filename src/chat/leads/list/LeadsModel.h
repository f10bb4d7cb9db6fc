#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "model/Chat.h"

namespace velmora {

namespace ChatListEvent {
// Succeeds once the customer is among the contacts, where a chat needs him. Waits for one try to fetch him.
inline constexpr Request<QString> GET_FRIEND_BY_UID{"get_friend_by_uid"};
}  // namespace ChatListEvent

// Base of the models whose customers are known by their uid alone, and lead to a chat. What it keeps is on the device,
// so it serves offline too.
class LeadsModel : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

 protected:
  LeadsModel();

  std::shared_ptr<Friend> contactOf(const QString& uid) { return friendTempInfo->contactOf(uid); }
  // Asks in one query for those who are unknown. The event follows when somebody has become known.
  void fetchContacts(const QStringList& uids, const Event<>& arrived);
  // Succeeds when the chat window has come.
  Outcome<Nothing> openChat(const ChatViewInfo& info);
  static Outcome<Nothing> outcomeOf(bool succeeded);
};

}  // namespace velmora

#pragma once

#include "contacts/FriendTempInfoManager.h"
#include "model/Chat.h"

namespace velmora {

namespace ChatListEvent {
// Makes sure that the customer is among the contacts, so that a chat can be opened. The profile of an unknown customer
// is fetched from the server.
inline constexpr Request<QString> GET_FRIEND_BY_UID{"get_friend_by_uid"};
}  // namespace ChatListEvent

// Base of the models for visitors, recommended customers and selected customers. It finds the contact for a customer's
// uid, and opens the chat.
class LeadsModel : public AbstractLogicModel {
 public:
  std::shared_ptr<FriendTempInfoManager> friendTempInfo;
  std::shared_ptr<SQLManager> sqlManager;
  std::shared_ptr<UserInfoManager> userInfoManager;

 protected:
  LeadsModel();

  std::shared_ptr<Friend> contactOf(const QString& uid) { return friendTempInfo->contactOf(uid); }
  // Fetches the profiles of unknown customers in one query, and adds those customers to the contacts. Then sends the
  // event `arrived`, if any was found.
  void fetchContacts(const QStringList& uids, const Event<>& arrived);
  // Succeeds if the chat window is open afterwards, even if it was open before.
  Outcome<Nothing> openChat(const ChatViewInfo& info);
  static Outcome<Nothing> outcomeOf(bool succeeded);
};

}  // namespace velmora

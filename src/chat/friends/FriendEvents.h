#pragma once

#include "model/Friend.h"
#include "model/SystemMessage.h"
#include "mvc/Request.h"

namespace velmora {

// Whom the merchant knows, as the contact store keeps them up to date.
struct ContactLists {
  std::shared_ptr<ListOf<Friend>> recent, groups;
  QString showName;  // his own
};

namespace FriendEvent {
// Carries an account name.
inline constexpr ReadRequest<QString, std::shared_ptr<Friend>> FIND_FRIEND{"find_friend"};
// A message that was stored under its sender's uid has got his name.
inline constexpr Event<std::shared_ptr<SystemMessage>> SENDER_NAMED{"system_message_sender_named"};

inline constexpr ReadRequest<Nothing, ContactLists> GET_CONTACTS{"get_contacts"};
inline constexpr Request<std::shared_ptr<Friend>> REMOVE_RECENT_CONTACT{"remove_recent_contact"};
}  // namespace FriendEvent

namespace IMEvent {
inline constexpr Event<> SHOW_LINKMAIN_TAB{"show_linkmain_tab"};
inline constexpr Event<> SHOW_RECENT_CONTACTS_TAB{"show_recent_contacts_tab"};
inline constexpr Event<> SHOW_ADD_FRIEND_VIEW{"show_add_friend_view"};
// Uid.
inline constexpr Event<QString> ADD_FRIEND_BY_UID{"add_friend_by_uid"};
}  // namespace IMEvent

}  // namespace velmora

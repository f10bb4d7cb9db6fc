#pragma once

#include "model/Friend.h"
#include "model/SystemMessage.h"
#include "mvc/Request.h"

namespace velmora {

// The merchant's contacts. The lists are the contact store's own and not copies, so they stay up to date.
struct ContactLists {
  std::shared_ptr<ListOf<Friend>> recent, groups;
  QString showName;  // the merchant's own name
};

namespace FriendEvent {
// Carries an account name.
inline constexpr ReadRequest<QString, std::shared_ptr<Friend>> FIND_FRIEND{"find_friend"};
// Sent when the name of a system message's sender has arrived; until then the message showed the sender's uid.
inline constexpr Event<std::shared_ptr<SystemMessage>> SENDER_NAMED{"system_message_sender_named"};

inline constexpr ReadRequest<Nothing, ContactLists> GET_CONTACTS{"get_contacts"};
inline constexpr Request<std::shared_ptr<Friend>> REMOVE_RECENT_CONTACT{"remove_recent_contact"};
}  // namespace FriendEvent

namespace IMEvent {
inline constexpr Event<> SHOW_LINKMAIN_TAB{"show_linkmain_tab"};
inline constexpr Event<> SHOW_RECENT_CONTACTS_TAB{"show_recent_contacts_tab"};
inline constexpr Event<> SHOW_ADD_FRIEND_VIEW{"show_add_friend_view"};
// Carries the uid of the user to add.
inline constexpr Event<QString> ADD_FRIEND_BY_UID{"add_friend_by_uid"};
}  // namespace IMEvent

}  // namespace velmora

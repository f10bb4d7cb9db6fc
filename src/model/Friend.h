#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// The values of a user's setting that says who may add them as a friend.
namespace FriendLevelType {
inline constexpr char LEVEL_OPEN[] = "1";    // anyone, directly
inline constexpr char LEVEL_VALID[] = "2";   // anyone, but the user must first accept a request with a note
inline constexpr char LEVEL_FORBID[] = "3";  // nobody
}  // namespace FriendLevelType

// One contact, or one group row of the contact list.
class Friend : public Item {
 public:
  // The contact's group: 0 unknown, 1 the default group, 2 strangers, 3 black list, 4 not yet verified, others: the
  // user's own groups. In a group row, it is the group's own number.
  int tid = 0;
  QProperty<QString> showName;

  // Used in group rows only.
  ListOf<Friend> children;
  QProperty<bool> isOpen;
  QProperty<int> onLineNum;

  QString uid;
  int validated = 0;  // whether both users have agreed to be friends: 1 yes, 2 no, any other value: unknown
  QString monicker;   // the name that the user gave this contact

  // Presence on the desktop and on the mobile client. isOnline() reads both properties, so a binding that calls it is
  // updated with them.
  QProperty<int> status;
  QProperty<int> mobileStatus;

  QProperty<int> msgNum;  // unread messages; in the row of a contact group, those of all its members
  // The total number of recent contacts. Only the first and the last contact in RecentContactsListData have it, all
  // others have 0. No screen uses it.
  QProperty<int> contactsnum;
  // When the last message was sent or received: milliseconds since 1970, as a text. The message lists are sorted by
  // this time. To show when the message was written, use KeptMessage::timeOf().
  QProperty<QString> reserve1;
  bool isUse = false;     // a chat window with this contact is open
  quint32 timestamp = 0;  // version of the profile on the server
  QString friendLevel = FriendLevelType::LEVEL_OPEN;
  QString recentChatMessage;
  QString businessData;  // for a job seeker: the job that they asked about, after the prefix "zhaopin{;}"; else empty

  const QString& account() const { return account_; }
  // Sets the account. If the contact has no shown name yet, the account becomes the shown name.
  void setAccount(const QString& account);
  const QString& nickName() const { return nickName_; }
  // Sets the nick name. It also becomes the shown name, even if it is empty.
  void setNickName(const QString& nickName);

  bool isOnline() const { return online(status, mobileStatus); }
  bool isOffline() const { return !isOnline(); }

  static bool online(int desktopState, int mobileState);

 private:
  QString account_;
  QString nickName_;
};

// The cached profile of a user, usually one who is not among the contacts, such as a visitor.
struct SimpleFriend : Item {
  QString uid;
  QString account;
  QString nickName;
  int state = 0;
  int mobileState = 0;
  qint64 updateTime = 0;  // when the profile was fetched, milliseconds since the epoch

  bool isOnline() const { return Friend::online(state, mobileState); }
  const QString& showName() const { return nickName.isEmpty() ? account : nickName; }
};

}  // namespace velmora

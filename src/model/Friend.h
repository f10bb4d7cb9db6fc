#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// Who may add a user as a friend.
namespace FriendLevelType {
inline constexpr char LEVEL_OPEN[] = "1";    // anyone, directly
inline constexpr char LEVEL_VALID[] = "2";   // with a note that introduces the sender
inline constexpr char LEVEL_FORBID[] = "3";  // nobody
}  // namespace FriendLevelType

// One contact, or one group row of the contact list.
class Friend : public Item {
 public:
  // 1 the default group, 2 strangers, 3 black list, 4 not yet verified, others: the user's own groups.
  int tid = 0;
  QProperty<QString> showName;

  // Group rows only.
  ListOf<Friend> children;
  QProperty<bool> isOpen;
  QProperty<int> onLineNum;

  QString uid;
  int validated = 0;  // 1 validated, 2 not validated
  QString monicker;   // the remark name that the user gave

  // Presence on the desktop and on the mobile client. isOnline() follows both, in bindings too.
  QProperty<int> status;
  QProperty<int> mobileStatus;

  QProperty<int> msgNum;        // unread messages; on a group row, those of its members
  QProperty<int> contactsnum;   // on the first and last recent contact: how many there are
  QProperty<QString> reserve1;  // time of the last message, milliseconds since the epoch in decimal
  bool isUse = false;           // a chat window with this contact is open
  quint32 timestamp = 0;        // version of the profile on the server
  QString friendLevel = FriendLevelType::LEVEL_OPEN;
  QString recentChatMessage;
  QString businessData;  // of a job seeker: the job that he asked about, as ZPChatVO writes it

  const QString& account() const { return account_; }
  // Gives a contact without a shown name this one.
  void setAccount(const QString& account);
  const QString& nickName() const { return nickName_; }
  // Becomes the shown name, also when it is empty.
  void setNickName(const QString& nickName);

  bool isOnline() const { return online(status, mobileStatus); }
  bool isOffline() const { return !isOnline(); }

  static bool online(int desktopState, int mobileState);

 private:
  QString account_;
  QString nickName_;
};

// The cached profile of a user who is not a contact.
struct SimpleFriend : Item {
  QString uid;
  QString account;
  QString nickName;
  int state = 0;
  int mobileState = 0;
  qint64 updateTime = 0;  // when it was fetched, milliseconds since the epoch

  bool isOnline() const { return Friend::online(state, mobileState); }
  const QString& showName() const { return nickName.isEmpty() ? account : nickName; }
};

}  // namespace velmora

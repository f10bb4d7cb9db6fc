#pragma once

#include <QtCore/QProperty>

#include "model/EditableItem.h"

namespace velmora {

// The kinds of system messages and their fixed texts.
namespace SystemMessageType {
enum : int {
  FRIEND_ADD = 1,      // another user asks to add this user as a friend, or has done so
  FRIEND_ADD_ACK = 2,  // the answer to the user's own request
  SYS_BROADCAST = 10,
  SYS_PUSH = 11,  // a personal notice, payment results included
};

inline constexpr char SYS_ADDFRIEND_STR[] = "验证消息";
inline constexpr char SYS_BROADCAST_STR[] = "网站公告";
inline constexpr char SYS_PUSH_STR[] = "用户通知";
inline constexpr char SYS_MESSAGE_STR[] = "系统消息";

inline constexpr char ADD_FRIEND_REQUEST[] = "请求添加您为好友";
inline constexpr char ADD_FRIEND_SUCCESS[] = "已添加您为好友";
inline constexpr char FRIEND_ADD_ACKNOAGREE[] = "拒绝了您的请求";
inline constexpr char FRIEND_ADD_ACKAGREE[] = "接受了您的请求";
inline constexpr char FRIEND_ADD_ACKAGREEADD[] = "接受了您的请求并添加您为好友";

// Returns the phrase for a SystemMessage's addState.
QString getFriendAddVal(const QString& code);
// Returns the phrase for a SystemMessage's ackVal.
QString getFriendAddAckVal(int val);
}  // namespace SystemMessageType

struct SystemMessage : Item {
  qint64 id = 0;        // id of the database row; 0 until the message is stored
  qint64 recvTime = 0;  // milliseconds since the epoch
  QString fromUid;
  QString note;          // text of a request, reason of a refusal, or body of an announcement or notice
  QString addState;      // FRIEND_ADD: "0" a request, "1" the other user has added this user
  int ackVal = 0;        // FRIEND_ADD_ACK: 0 refused, 1 agreed, 2 agreed and added the user back
  QString rejectReason;  // reason of a refusal, only in old stored messages; new ones use note
  QString account;
  QString showname;
  QString title;
  QString picUrl;
  QString linkUrl;
  int markread = -1;  // -1 unread, 1 read
  int type = SystemMessageType::FRIEND_ADD;

  // Returns the message in one line, for notifications and the list of recent messages.
  QString summary() const;
};

// One row of the system-message list.
struct SystemMessageData : EditableItem {
  QProperty<std::shared_ptr<SystemMessage>> msg;
};

}  // namespace velmora

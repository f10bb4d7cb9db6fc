#pragma once

#include <any>

#include "model/Friend.h"
#include "model/PullDropListDataItem.h"

namespace velmora {

class MsgSendReq;

// What can be tapped inside a chat text.
namespace MsgLinkType {
inline constexpr char PIC[] = "1";
inline constexpr char NUM[] = "2";  // a phone number
}  // namespace MsgLinkType

// A sent message that waits for its acknowledgement.
struct SendMessageData {
  std::shared_ptr<MsgSendReq> msgSendReq;
  int resendCount = 3;  // resends that are still allowed
};

struct ChatConfig {
  // Whether the chat window offers to keep the partner as a customer.
  inline static bool SHOW_VISITORS_CARDS = true;
};

// What a notification carries, so that a tap on it opens the right module.
namespace SkipSubType {
enum : int { ZP_MESSAGE = 200, SH_COMMENT_MSG = 1001 };
}

// One row of the message hub.
struct RecentMessageListVo : PullDropListDataItem {
  int type = -1;     // the kind of row, from the hub's table
  int subType = -1;  // a SkipSubType
  bool isLast = false;
  QString imageSouce;
  QString title;
  QString newMessageDis;  // the newest message
  int newMessageCount = 0;
  qint64 time = 0;  // of that message, milliseconds since the epoch
  std::shared_ptr<Friend> partner;
  std::any businessData;  // of the row's module, a FootprintData for one
  QString states;         // "(在线)" or "(离线)" on a chat row
};

}  // namespace velmora

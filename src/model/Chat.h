#pragma once

#include <any>
#include <functional>
#include <optional>

#include "model/Friend.h"
#include "model/PullDropListDataItem.h"
#include "mvc/Outcome.h"

namespace velmora {

class MsgSendReq;

// What can be tapped inside a chat text.
namespace MsgLinkType {
inline constexpr char PIC[] = "1";
inline constexpr char NUM[] = "2";   // a phone number
inline constexpr char BUTT[] = "3";  // the quick answer to a visitor's footprint
}  // namespace MsgLinkType

struct SendMessageData;

// Takes a message to a service. Null stands for the chat service, whose receipts come from the receivers.
using MessageRoad = std::function<void(const SendMessageData& message, const Reply<Nothing>& reply)>;

// A sent message that waits for its acknowledgement.
struct SendMessageData {
  static constexpr int RESENDS = 3;

  std::shared_ptr<MsgSendReq> msgSendReq;
  int resendCount = RESENDS;                        // resends that are still allowed
  qint64 sentTicks = 0;                             // when it last went out, by Clock::ticks()
  bool accepted = false;                            // the server has a copy
  std::function<void(bool accepted)> settled = {};  // hears what became of it
  MessageRoad road = {};
};

// What a chat window opens with: the partner, and perhaps what led to him.
struct ChatViewInfo {
  struct Post {
    QString postID;
    QString title;
    qint64 time = 0;  // of the visit, in milliseconds since 1970; 0 when nobody knows
  };
  // A recommended customer who is to be answered with a house.
  struct Recommendation {
    QString postID;
    QString title;
    QString houseType;
    QString concession = {};
    QString msg = {};
    std::function<void()> onceSent = {};  // the house
  };
  struct SelectedCustomer {
    QString message;
    int markread = -1;  // 1 once it was read
    qint64 time = 0;    // when it came, as of a post
  };
  // The posts that the partner looked at: the last one, and those before it.
  struct Footprints {
    Post last;
    std::vector<Post> extendData = {};
  };
  // The partner's car: its post, or words about it.
  struct Car {
    QString infoid;
    QString message = {};
  };

  std::shared_ptr<Friend> partner;
  bool showAddClientBtn = true;
  std::optional<Recommendation> zntjData = {};
  std::optional<SelectedCustomer> yhtjData = {};
  std::optional<Footprints> businessData = {};  // his visits; his Friend has other data of this name
  std::optional<Car> carData = {};
  QString note = {};  // tells what led here, while nobody has written a word
};

struct ChatConfig {
  // Whether the chat window offers to keep the partner as a customer.
  inline static bool SHOW_VISITORS_CARDS = true;
};

// What a notification carries, so that a tap on it opens the right module.
namespace SkipSubType {
enum : int { ZP_MESSAGE = 200, SH_COMMENT_MSG = 1001 };
}

// The kinds of rows of the message hub: five feeds, and one row for each chat partner.
namespace RecentMessageType {
enum : int {
  RECENT_MESSAGE_VELMORATUANDUI = 0,  // notices of the product's team
  RECENT_MESSAGE_SYSTEMMESSAGE = 1,
  RECENT_MESSAGE_FANGKEZUJI = 2,      // visitor footprints
  RECENT_MESSAGE_ZHINENGTUIJIAN = 3,  // recommended customers
  RECENT_MESSAGE_CHATMESSAGE = 4,
  RECENT_MESSAGE_DUIJIANGJI = 7,     // a house-requirement order: it has no row, but comes as a chat message
  RECENT_MESSAGE_YONGHUTUIJIAN = 8,  // selected customers
};
}

// One row of the message hub.
struct RecentMessageListVo : PullDropListDataItem {
  int type = -1;     // a RecentMessageType
  int subType = -1;  // a SkipSubType
  bool isLast = false;
  QString imageSouce;
  QString title;
  QString newMessageDis;  // the newest message
  int newMessageCount = 0;
  qint64 time = 0;  // of that message, milliseconds since the epoch
  std::shared_ptr<Friend> partner;
  std::any businessData;  // of a recruiter's card: its ZPResumePtr
  QString states;         // "(在线)" or "(离线)" on a chat row

  // Of the row, however often it is made anew.
  QString id() const {
    const bool isChat = type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE && partner;
    return QString::number(type) + (isChat ? '/' + partner->uid : QString());
  }
};

}  // namespace velmora

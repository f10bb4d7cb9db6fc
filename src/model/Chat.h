#pragma once

#include <any>
#include <functional>
#include <optional>

#include "model/Friend.h"
#include "model/PullDropListDataItem.h"
#include "mvc/Outcome.h"

namespace velmora {

class MsgSendReq;

// The parts of a chat message that can be tapped.
namespace MsgLinkType {
inline constexpr char PIC[] = "1";
inline constexpr char NUM[] = "2";  // a phone number
// The button in the note about a customer's visit to a post. It sends the customer a card of that post.
inline constexpr char BUTT[] = "3";
}  // namespace MsgLinkType

struct SendMessageData;

// A function that sends a message through another service than the chat service. Only answers to customers who have
// asked several merchants for a home need one: they go through the orders service. Null for all other messages.
using MessageRoad = std::function<void(const SendMessageData& message, const Reply<Nothing>& reply)>;

// A message that the outbox sends until it is acknowledged or given up.
struct SendMessageData {
  static constexpr int RESENDS = 3;

  std::shared_ptr<MsgSendReq> msgSendReq;
  int resendCount = RESENDS;  // resends that are still allowed; those after a login do not count
  qint64 sentTicks = 0;       // time of the last try, by Clock::ticks()
  bool accepted = false;      // the server has received the message
  // Called with true when the server has the message, or with false when the message is given up. After false, it is
  // called again with true if the message has arrived after all.
  std::function<void(bool accepted)> settled = {};
  MessageRoad road = {};
};

// The data with which a chat window is opened: the partner and, if known, the occasion of the chat.
struct ChatViewInfo {
  struct Post {
    QString postID;
    QString title;
    qint64 time = 0;  // when the partner viewed the post, in milliseconds since 1970; 0 if unknown
  };
  // A recommended customer. The chat window sends the house with this postID to the customer as soon as it opens.
  struct Recommendation {
    QString postID;
    QString title;
    QString houseType;
    QString concession = {};
    QString msg = {};
    std::function<void()> onceSent = {};  // called when the server has received the message with the house
  };
  struct SelectedCustomer {
    QString message;
    int markread = -1;  // -1 unread, 1 read
    qint64 time = 0;    // when the message came, in milliseconds since 1970
  };
  // The posts that the partner looked at: the last one, and those before it.
  struct Footprints {
    Post last;
    std::vector<Post> extendData = {};
  };
  // A post about a car that the partner has published: its id or, for a post on the urgent board, its text. If the chat
  // has no messages yet, the window sends the partner a message about this post at once.
  struct Car {
    QString infoid;
    QString message = {};
  };

  std::shared_ptr<Friend> partner;
  bool showAddClientBtn = true;
  std::optional<Recommendation> zntjData = {};
  std::optional<SelectedCustomer> yhtjData = {};
  std::optional<Footprints> businessData = {};  // the partner's visits to posts (in a Friend, businessData is a job)
  std::optional<Car> carData = {};
  QString note = {};  // why the chat was opened; shown if it has no messages yet
};

struct ChatConfig {
  // Whether the chat window has a button that adds the partner to the customer book or, for car dealers, opens the
  // search for friends.
  inline static bool SHOW_VISITORS_CARDS = true;
};

// A number in a system notification. It decides which module opens when the user taps on the notification.
namespace SkipSubType {
enum : int { ZP_MESSAGE = 200, SH_COMMENT_MSG = 1001 };
}

// The kinds of rows in the list of recent messages: feeds, such as system messages, and a row for each chat partner.
namespace RecentMessageType {
enum : int {
  RECENT_MESSAGE_VELMORATUANDUI = 0,  // notices of the product's team
  RECENT_MESSAGE_SYSTEMMESSAGE = 1,
  RECENT_MESSAGE_FANGKEZUJI = 2,      // visitor footprints
  RECENT_MESSAGE_ZHINENGTUIJIAN = 3,  // recommended customers, who look for a house; only brokers get them
  RECENT_MESSAGE_CHATMESSAGE = 4,
  RECENT_MESSAGE_DUIJIANGJI = 7,     // for customers' requests for a home; not used, since these are chat messages
  RECENT_MESSAGE_YONGHUTUIJIAN = 8,  // customers whom the site has selected for the merchant
};
}

// One row in the list of recent messages. The recruiter's message tab has the same rows, and some of further kinds.
struct RecentMessageListVo : PullDropListDataItem {
  int type = -1;     // a RecentMessageType or, on the recruiter's message tab only, a ZPMessageType
  int subType = -1;  // a SUBTYPE_* of ZPMessageType if `type` is ZP_MESSAGE, else -1
  bool isLast = false;
  QString imageSouce;
  QString title;
  QString newMessageDis;  // the text below the title, mostly the newest message
  int newMessageCount = 0;
  // The lists sort their rows by this time, in milliseconds since 1970. For a chat, it is when the newest message was
  // sent or received. To show a time, use KeptMessage::timeOf(): the message may have been written earlier.
  qint64 time = 0;
  std::shared_ptr<Friend> partner;
  std::any businessData;  // a ZPResumePtr if the row is a job seeker's card on the recruiter's message tab, else empty
  // The presence at the end of a chat row's title, "(在线)" or "(离线)"; empty if the title has none.
  QString states;

  // Returns an id that stays the same when the row's record is created again. On the recruiter's message tab, several
  // rows have the same id.
  QString id() const {
    const bool isChat = type == RecentMessageType::RECENT_MESSAGE_CHATMESSAGE && partner;
    return QString::number(type) + (isChat ? '/' + partner->uid : QString());
  }
};

}  // namespace velmora

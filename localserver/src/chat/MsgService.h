#pragma once

#include "localserver/people/FriendService.h"
#include "msg/Msg.pb.h"

namespace localserver {

// Sends messages between users, as the "msg" service of the IM server. Customers have no client: messages to them go to
// onCustomer, and the methods below write for them.
class MsgService {
 public:
  using Message = velmora::proto::msg::CMsgPBContent;

  MsgService(IMServer& server, UserService& users, FriendService& friends, Mailbox& mailbox);

  std::function<void(const Message& message)> onCustomer;

  // Sends a message from a customer to a merchant. Returns its id; 0 if one of the two has blocked the other. If `time`
  // is 0, the message is sent at once. Otherwise it was written at that time (in seconds since 1970), and waits until
  // the merchant's client requests stored messages.
  quint64 write(quint64 from, quint64 to, const QString& body, qint64 time = 0);
  // Sets the clock of the customer's phone fast by so many seconds, or slow if negative.
  void misset(quint64 customer, qint64 fastBy) { phones_[customer].fastBy = fastBy; }
  void typing(quint64 from, quint64 to);
  // Tell the sender that a message has arrived, and that it was read.
  void delivered(const Message& message);
  void read(const Message& message);
  // Sends a message from the site itself. The type is an EConstPushMsgtype.
  void push(quint64 to, quint32 type, const QString& body, quint32 ttl = 600);

 private:
  quint32 send(const IMSession& session, const Message& request, bool toStranger);
  quint32 acknowledge(const IMSession& session, const velmora::proto::msg::CMsgAckContent& request);
  quint32 control(const IMSession& session, const velmora::proto::msg::CMsgCommonReq& request);
  void tellSender(quint64 from, quint64 to, quint64 id);
  quint64 nextId(quint64 sender);

  IMServer& server_;
  UserService& users_;
  FriendService& friends_;
  Mailbox& mailbox_;
  struct Phone {
    qint64 fastBy = 0;  // by how many seconds the phone's clock is fast; negative if it is slow
    quint64 lastId = 0;
  };
  std::map<quint64, Phone> phones_;  // by customer; 0 is the site itself
  struct Sent {
    bool toStranger = false;
    bool delivered = false;
  };
  std::map<std::tuple<quint64, quint64, quint64>, Sent> sent_;  // messages of merchants, by sender, receiver and id
};

}  // namespace localserver

#pragma once

#include "localserver/people/FriendService.h"
#include "msg/Msg.pb.h"

namespace localserver {

// The "msg" service of the IM server: it carries messages between people, each under the name of whoever is logged in.
// Customers have no client: theirs go to onCustomer, and they speak through the methods.
class MsgService {
 public:
  using Message = velmora::proto::msg::CMsgPBContent;

  MsgService(IMServer& server, UserService& users, FriendService& friends, Mailbox& mailbox);

  std::function<void(const Message& message)> onCustomer;

  // Gives the message's id, or 0 when they are apart. The time is in seconds since 1970, of a
  // message that waits since then; 0 is now. His phone writes both, by its own clock.
  quint64 write(quint64 from, quint64 to, const QString& body, qint64 time = 0);
  // His phone's clock is fast by so many seconds, or slow.
  void misset(quint64 customer, qint64 fastBy) { phones_[customer].fastBy = fastBy; }
  void typing(quint64 from, quint64 to);
  // The message has arrived, and was read.
  void delivered(const Message& message);
  void read(const Message& message);
  // From the site itself, with an EConstPushMsgtype.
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
    qint64 fastBy = 0;  // seconds
    quint64 lastId = 0;
  };
  std::map<quint64, Phone> phones_;  // of customers; the site's pushes come from 0
  struct Sent {
    bool toStranger = false;
    bool delivered = false;
  };
  std::map<std::tuple<quint64, quint64, quint64>, Sent> sent_;  // by merchants: from whom, to whom, its id
};

}  // namespace localserver

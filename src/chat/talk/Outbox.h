#pragma once

#include "model/Chat.h"
#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Sends one merchant's messages to the IM server. A message is resent every half minute until its receiver has it or no
// attempts are left. Messages that wait for a connection are sent after the login, in order.
class Outbox : public CallbackOwner {
 public:
  // Called with true when the server has the message, or with false when it could not be sent. After false, it is
  // called again with true if the message has arrived after all.
  using Settled = std::function<void(bool accepted)>;

  static constexpr quint32 RESEND_TIME = 30;      // seconds between two passes over unacknowledged messages
  static constexpr qint64 RESEND_AGE_MS = 20000;  // a message is not resent earlier: its acknowledgement may still come
  // Time-out of one attempt. Do not set the retryCount of the request, too: the IM client could then still send the
  // message after the merchant was told that it has failed.
  static constexpr quint32 PATIENCE_MS = 120'000;

  explicit Outbox(std::shared_ptr<UserInfo> user);

  void add(const MsgSendReq& request, Settled settled, const MessageRoad& road = {});
  // Call it when the receiver is known to have the message. The message is then not sent again. Returns false if the
  // outbox no longer has the message.
  bool arrived(const QString& msgid);
  // Stops resending the message, and reports no failure. An attempt that is under way can still succeed, and is then
  // reported.
  void drop(const QString& msgid) { std::erase(msgsQueue, find(msgid)); }
  // Call it after a login. Sends all messages that the server has not accepted yet.
  void lineUp();

 private:
  using Pending = std::shared_ptr<SendMessageData>;

  void send(const Pending& pending);
  void sendMsgResp(const Pending& pending, const Outcome<Nothing>& sent);
  void msgAckHandler(const SocketDataAgent& agent);
  void reSendMessageHandler();
  void accept(const Pending& pending);
  void settle(const Pending& pending);
  Pending find(const QString& msgid) const;
  Pending sentAs(const QString& msgid) const;  // like find(), but also finds failed messages

  const std::shared_ptr<UserInfo> user_;
  std::vector<Pending> msgsQueue;    // in the order in which they were added
  QHash<QString, Pending> givenUp_;  // failed messages by id; the receiver may still acknowledge one
  int logins_ = 0;
  LineCalls line_;
};

}  // namespace velmora

#pragma once

#include "model/Chat.h"
#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// One merchant's messages on their way to the IM server: each goes out at once, and again every half minute until its
// receiver has it or its tries are used up. While the merchant is offline they wait, and go out in their order as soon
// as he is back.
class Outbox : public CallbackOwner {
 public:
  // Hears as soon as the server has a copy, or when none got there; and then once more if one turns up after all.
  using Settled = std::function<void(bool accepted)>;

  static constexpr quint32 RESEND_TIME = 30;      // s between two passes over what is not acknowledged
  static constexpr qint64 RESEND_AGE_MS = 20000;  // before, the answer may still be on its way
  // For the answer to a copy. The outbox alone sends further ones: the line would go on after the merchant was told
  // that none got there, and has written it anew.
  static constexpr quint32 PATIENCE_MS = 120'000;

  explicit Outbox(std::shared_ptr<UserInfo> user);

  void add(const MsgSendReq& request, Settled settled, const MessageRoad& road = {});
  // Its receiver has it, however that is known. False if it was not on its way since the app started.
  bool arrived(const QString& msgid);
  // It is not sent any more, and nobody hears of it.
  void drop(const QString& msgid) { std::erase(msgsQueue, find(msgid)); }
  // What the server has not accepted goes out now.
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
  Pending sentAs(const QString& msgid) const;  // also if it was given up

  const std::shared_ptr<UserInfo> user_;
  std::vector<Pending> msgsQueue;    // in their order
  QHash<QString, Pending> givenUp_;  // a copy of them may still be on its way
  int logins_ = 0;
  LineCalls line_;
};

}  // namespace velmora

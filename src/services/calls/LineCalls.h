#pragma once

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/ServerReqBase.h"
#include "imsocket/client/SocketListener.h"
#include "services/calls/Call.h"
#include "services/calls/Caller.h"
#include "services/calls/OnceMore.h"

namespace velmora {

// Which passport cookie a call that the IM server relays takes along.
enum class Cookie {
  REFRESHING,  // while there is no good one it is fetched anew, and the merchant is told why
  RAW,         // the one that is held, an empty one too
  NONE,
};

// Calls over the IM line. They end where the engine alone would stay silent: without a session key, while nobody polls
// it, or with the connection that they went out on. The failures are those of a Call.
//
// A read goes out once more when its answer seems to be lost, unless its item names a time-out. All else goes out once.
//
//   line_.ask<GetStateResp>(IMSocket::sign(), &ISign::getState, GetStateReq(), answer);
class LineCalls : public Caller {
 public:
  // Any operation of any service. Its answer counts when the server calls it a success and it has its content, which
  // only an empty list may lack. Ask for Nothing where the code is all that it answers.
  template <class Answer, class Service, class Operation, class Item>
  void ask(Service& service, Operation operation, const Item& item, const Reply<Answer>& reply) {
    const bool onlyReads = !std::is_same_v<Answer, Nothing> && item.timeOut == ServerReqBase().timeOut;
    exchange<Answer>(service, operation, item, reply, answerOf<Answer>, onlyReads);
  }
  // A change of which only yes or no counts, and whose refusal may bring the server's words in this member.
  template <class Answer, class Service, class Operation, class Item>
  void confirm(Service& service, Operation operation, const Item& item, QString Answer::*words,
               const Reply<Nothing>& reply) {
    exchange<Nothing>(service, operation, item, reply, [words](const SocketDataAgent& agent) -> Outcome<Nothing> {
      if (agent.code == SocketErrorCode::SUCCESS) return Nothing{};
      Failure failure = failureOf(agent.code);
      if (const Answer* const answer = agent.as<Answer>()) failure.text = answer->*words;
      return failure;
    });
  }

 protected:
  // For the operations with which the IM server asks a web server: their items have a cookie, their answers a text.
  template <class Answer, class Service, class Operation, class Item>
  Call relayed(const QString& name, const Envelope& envelope, Service& service, Operation operation, Item item,
               Cookie cookie) {
    const auto send = [=, this, &service](const Call::Manner& manner, const Reply<QString>& reply) {
      Item timed = item;
      if (manner.deadlineMs > 0) timed.timeOut = quint32(manner.deadlineMs);
      timed.cookie = textOf(cookie);
      const auto read = [cookie, shown = timed.cookie](const SocketDataAgent& agent) {
        const Outcome<Answer> answer = answerOf<Answer>(agent);
        return answer ? Outcome<QString>(answer->data) : withCookie(cookie, shown, answer.failure());
      };
      exchange<QString>(service, operation, timed, reply, read, !manner.isChange && manner.deadlineMs <= 0);
    };
    return {name, envelope, send};
  }

 private:
  template <class Answer>
  static Outcome<Answer> answerOf(const SocketDataAgent& agent) {
    if (agent.code != SocketErrorCode::SUCCESS) return failureOf(agent.code);
    if constexpr (std::is_same_v<Answer, Nothing>) return Nothing{};
    if (const Answer* const answer = agent.as<Answer>()) return *answer;
    if constexpr (requires { Answer::LACKS_BODY_WHEN_EMPTY; }) return Answer{};
    return failureOf(agent.code);
  }
  template <class Data, class Service, class Operation, class Item, class Read>
  void exchange(Service& service, Operation operation, Item item, const Reply<Data>& reply, Read read,
                bool mayGoOnceMore = false) {
    if (!isLineUp(Item::LOGS_IN))
      return void(await(0, {ResultCode::FAIL_OFFLINE, {}, SocketErrorCode::SOCKET_CLOSE}, reply));
    // The engine's own repeating would drop an answer that is only slow.
    if (mayGoOnceMore) item.timeOut = LISTENING_MS;
    const auto send = [=, &service](const Reply<Data>& end) {
      if (isLineUp(Item::LOGS_IN))
        (service.*operation)(item, [end, read](const SocketDataAgent& agent) { end(read(agent)); }, {});
    };
    const Failure silence = failureOf(SocketErrorCode::SEND_DATA_TIMEOUT);
    constexpr qint64 POLLING_MS = 1000;  // so much later than its time-out may the engine send a request again
    const qint64 deadline = item.retryCount * (item.timeOut + POLLING_MS) + item.timeOut;
    const Reply<Data> end = await(deadline, silence, reply);
    if (!mayGoOnceMore) return send(end);
    loadOnceMore(send, end, [&](const Reply<Data>& inTime) { return await(ANSWER_MS, silence, inTime); });
  }

  static bool isLineUp(bool logsIn = false);
  static Failure failureOf(int socketCode);
  static QString textOf(Cookie cookie);
  // The failure, or that the site had ended the session to which the cookie belongs.
  static Failure withCookie(Cookie cookie, const QString& shown, const Failure& failure);

  const Subscription lineGone_ = UserSession::instance().onLine([this](bool isUp) {
    if (!isUp) endAll();
  });
};

}  // namespace velmora

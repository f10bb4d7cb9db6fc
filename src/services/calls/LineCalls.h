#pragma once

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/ServerReqBase.h"
#include "imsocket/client/SocketListener.h"
#include "services/calls/Call.h"
#include "services/calls/Caller.h"
#include "services/calls/OnceMore.h"

namespace velmora {

// Which passport cookie the IM server sends along when it relays a call to a web server. No call waits for a cookie: if
// there is none, the call is sent without it.
enum class Cookie {
  // The current one. If it is missing, a new one is requested for later calls, and the merchant is told why it is
  // missing, if the reason is known.
  REFRESHING,
  RAW,  // the current one; if it is missing, an empty one is sent, and the merchant is told nothing
  NONE,
};

// Sends requests over the connection to the IM server. Each request ends with an answer or a failure; Call.h lists the
// failure codes.
//
// If no answer comes, a request may be sent a second time. If it changes something, the merchant may then pay twice. To
// prevent that:
//
// - For ask(), set item.timeOut to Changes::LISTENING_MS.
// - For a Call of RelayCalls or HireCalls, use Call::changing().
// - Leave item.retryCount at 0.
//
//   line_.ask<GetStateResp>(IMSocket::sign(), &ISign::getState, GetStateReq(), answer);
class LineCalls : public Caller {
 public:
  // Sends a request to an IM service. `Answer` is the type of the answer's content, or Nothing if the server only sends
  // a code. If the request changes something, set item.timeOut to Changes::LISTENING_MS: ask() may take a request with
  // the default time-out for a read, and send it twice. An answer without content is a failure, unless `Answer` has
  // LACKS_BODY_WHEN_EMPTY: `reply` then receives an empty `Answer`.
  template <class Answer, class Service, class Operation, class Item>
  void ask(Service& service, Operation operation, const Item& item, const Reply<Answer>& reply) {
    const bool onlyReads = !std::is_same_v<Answer, Nothing> && item.timeOut == ServerReqBase().timeOut;
    exchange<Answer>(service, operation, item, reply, answerOf<Answer>, onlyReads);
  }
  // Sends a request that changes something, and replies with success or failure. Set item.timeOut to
  // Changes::LISTENING_MS: by default, the request counts as unanswered after 5 seconds. `words` is the member of
  // `Answer` that contains the server's text after a refusal.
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
  // Returns a call that the IM server relays to a web server. `item` is the request to the IM server, and must have a
  // member `cookie`. `Answer` is the type of its answer, and must have a member `data` with the web server's text.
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
    // By default, the IM client ignores answers that take longer than 5 seconds. Let it accept the answer for
    // LISTENING_MS if the request may be sent once more. This replaces no time-out that the caller has set: with such a
    // time-out, mayGoOnceMore is false.
    if (mayGoOnceMore) item.timeOut = LISTENING_MS;
    const auto send = [=, &service](const Reply<Data>& end) {
      if (isLineUp(Item::LOGS_IN))
        (service.*operation)(item, [end, read](const SocketDataAgent& agent) { end(read(agent)); }, {});
    };
    const Failure silence = failureOf(SocketErrorCode::SEND_DATA_TIMEOUT);
    constexpr qint64 POLLING_MS = 1000;  // the IM client checks its time-outs only once a second
    const qint64 deadline = item.retryCount * (item.timeOut + POLLING_MS) + item.timeOut;
    const Reply<Data> end = await(deadline, silence, reply);
    if (!mayGoOnceMore) return send(end);
    loadOnceMore(send, end, [&](const Reply<Data>& inTime) { return await(ANSWER_MS, silence, inTime); });
  }

  static bool isLineUp(bool logsIn = false);
  static Failure failureOf(int socketCode);
  static QString textOf(Cookie cookie);
  // Returns FAIL_RECONNECT if the server has rejected `shown`, the cookie that was sent with the call; otherwise
  // returns `failure`. Discards a rejected cookie, unless a newer one has replaced it.
  static Failure withCookie(Cookie cookie, const QString& shown, const Failure& failure);

  const Subscription lineGone_ = UserSession::instance().onLine([this](bool isUp) {
    if (!isUp) endAll();
  });
};

}  // namespace velmora

#pragma once

#include "services/calls/Envelope.h"

namespace velmora {

// Converts the result of a reader, such as the function given to Call::read(), to an Outcome. A reader that cannot fail
// returns its data; any other reader returns a std::optional or an Outcome that contains its data.
template <class Data>
struct Made {
  using Type = Data;
  static Outcome<Data> outcome(Data data) { return data; }
};
template <class Data>
struct Made<std::optional<Data>> {
  using Type = Data;
  static Outcome<Data> outcome(std::optional<Data> data) {
    if (!data) return Failure{ResultCode::FAIL_SERVER_DATA};
    return std::move(*data);
  }
};
template <class Data>
struct Made<Outcome<Data>> {
  using Type = Data;
  static Outcome<Data> outcome(Outcome<Data> outcome) { return outcome; }
};

// A request to a web server. It is sent when one of the read functions or confirm() is called:
//
//   web_.get("/yellowpage/orders", {{"page", page}}).read(ordersOf, answer);  // QList<Order> ordersOf(const Json&)
//   web_.post("/business/top/topcommit", fields).changing().confirm(answer);
//
// The reply receives the data or a failure, once, and never before read() or confirm() has returned. It is not called
// any more once the merchant has logged out or `web_` was destroyed. After these failures, nothing was changed at the
// server:
//
//   FAIL_OFFLINE       not sent, since the connection to the IM server, which the call needs, is down
//   FAIL_RECONNECT     a change was not sent, since the web server was not found or has refused the connection; or the
//                      merchant's session at the site had ended, and is renewed now
//   FAIL_OTHER_SERVER  the web server has refused; `text` and `serverCode` are that server's
//   FAIL_SERVER        with a serverCode of 4xxxxx: the IM server has refused
//
// After these failures, a change may have been made, and must not simply be repeated:
//
//   TIMEOUT            no answer has come in time, or the connection to the IM server was lost meanwhile
//   FAIL_NETWORK       the web server has sent no page, or an error page
//   FAIL_SERVER        with any other serverCode: the IM server has reported an error, or the answer is not in the
//                      format of this web server
//   FAIL_SERVER_DATA   the reader could not use the answer
//
// If the IM server or the connection to it has failed, serverCode is a code from SocketErrorCode.h. The debug log
// contains only the name of the call and its code.
class [[nodiscard]] Call {
  template <class Read>
  using MadeBy = Made<std::decay_t<std::invoke_result_t<Read, const Json&>>>;

 public:
  struct Manner {
    qint64 deadlineMs = 0;  // 0: the usual one
    bool isChange = false;  // the network code must not send it twice, not even a GET

    // Returns the failure of a call for which the web server has sent no page, or an error page. A change that has not
    // reached the server gets FAIL_RECONNECT: nothing was changed, so the merchant can simply try again.
    Failure failure(bool isUnsent) const {
      return {isChange && isUnsent ? ResultCode::FAIL_RECONNECT : ResultCode::FAIL_NETWORK};
    }
  };
  // Sends the request, and passes the received text to `reply`.
  using Send = std::function<void(const Manner& manner, const Reply<QString>& reply)>;

  Call(const QString& name, const Envelope& envelope, Send send)
      : name_(name), envelope_(envelope), send_(std::move(send)) {}

  // Marks a call that changes something: it is sent only once, and its answer is awaited for Changes::LISTENING_MS.
  // Without changing(), even a post() may be sent twice.
  Call changing() const;
  // The next three functions return the call with another setting, and do not send it:
  // - within() sets a deadline. The call is then not repeated if its answer is late.
  // - in() sets another envelope, for a server with another format of answers.
  // - traced() sets another name for the debug log.
  //
  // For a change, call changing() before within(), since changing() sets a deadline, too. within() alone is not enough:
  // a get() could still be sent twice if the connection breaks.
  Call within(qint64 milliseconds) const { return with(&Call::manner_, {milliseconds, manner_.isChange}); }
  Call in(const Envelope& envelope) const { return with(&Call::envelope_, envelope); }
  Call traced(const QString& name) const { return with(&Call::name_, name); }

  // Sends the call. `reader` receives the data inside the envelope, unless the server has refused.
  template <class Read>
  void read(Read reader, const Reply<typename MadeBy<Read>::Type>& reply) const {
    start(envelope_, handTo(std::move(reader), reply));
  }
  // Sends the call. `reader` receives the whole answer, even if the server has refused. It must recognise a refusal
  // itself, and return a Failure with the code FAIL_OTHER_SERVER: after another code, a change may count as unanswered.
  // Use readPage() if the answers do not have the format of an Envelope, or if refusals contain data.
  template <class Read>
  void readPage(Read reader, const Reply<typename MadeBy<Read>::Type>& reply) const {
    start(std::nullopt, handTo(std::move(reader), reply));
  }
  // Sends the call. For an answer that is not JSON.
  void readText(const Reply<QString>& reply) const;
  // Sends the call. For an answer of which only success or failure matters.
  void confirm(const Reply<Nothing>& reply) const;

 private:
  template <class Value>
  Call with(Value Call::*member, const std::type_identity_t<Value>& value) const {
    Call call = *this;
    call.*member = value;
    return call;
  }
  template <class Read, class Data>
  static Reply<Json> handTo(Read reader, const Reply<Data>& reply) {
    return [reader = std::move(reader), reply](const Outcome<Json>& json) {
      reply(json ? MadeBy<Read>::outcome(std::invoke(reader, *json)) : json.failure());
    };
  }
  void start(const std::optional<Envelope>& envelope, const Reply<Json>& reply) const;

  QString name_;
  Envelope envelope_;
  Manner manner_;
  Send send_;
};

}  // namespace velmora

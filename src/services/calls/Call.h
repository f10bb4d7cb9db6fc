#pragma once

#include "services/calls/Envelope.h"

namespace velmora {

// What a reader makes. It returns that as it is, or as an optional or an outcome where it can fail.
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

// A question to a web server that lacks only the place for its answer. It goes out with one of the read functions:
//
//   web_.get("/yellowpage/orders", {{"page", page}}).read(ordersOf, answer);  // QList<Order> ordersOf(const Json&)
//   web_.post("/business/top/topcommit", fields).changing().confirm(answer);
//
// The answer comes once and never before that function has returned. It is the data, or a failure:
//
//   FAIL_OFFLINE       the line that it needs is down, and nothing was sent
//   TIMEOUT            nothing came in time
//   FAIL_NETWORK       the web server was not reached, or answered with an error page
//   FAIL_RECONNECT     likewise, of a change that never left; or the site had ended the merchant's session, and will
//                      know him the next time
//   FAIL_SERVER        the IM server did not relay it, or what came is not what this server writes
//   FAIL_SERVER_DATA   the reader found nothing that it could use
//   FAIL_OTHER_SERVER  the web server said no: the only failure with a text, and serverCode is the web server's
//
// Where the line failed, serverCode is the socket's. The debug log gets the name of the call and its code, no more.
class [[nodiscard]] Call {
  template <class Read>
  using MadeBy = Made<std::decay_t<std::invoke_result_t<Read, const Json&>>>;

 public:
  struct Manner {
    qint64 deadlineMs = 0;  // none of its own: the usual one
    bool isChange = false;  // so the network may not send it again, whatever its method

    // Without a page from the web server.
    Failure failure(bool isUnsent) const {
      return {isChange && isUnsent ? ResultCode::FAIL_RECONNECT : ResultCode::FAIL_NETWORK};
    }
  };
  // Asks, and answers with the text that came.
  using Send = std::function<void(const Manner& manner, const Reply<QString>& reply)>;

  Call(const QString& name, const Envelope& envelope, Send send)
      : name_(name), envelope_(envelope), send_(std::move(send)) {}

  // What a Change sends. It is listened for as long as changes are.
  Call changing() const;
  // Its own deadline, for which it goes out once; another envelope, another name in the log.
  Call within(qint64 milliseconds) const { return with(&Call::manner_, {milliseconds, manner_.isChange}); }
  Call in(const Envelope& envelope) const { return with(&Call::envelope_, envelope); }
  Call traced(const QString& name) const { return with(&Call::name_, name); }

  // The reader gets the data inside the envelope, when the server has not refused.
  template <class Read>
  void read(Read reader, const Reply<typename MadeBy<Read>::Type>& reply) const {
    start(envelope_, handTo(std::move(reader), reply));
  }
  // The reader gets the whole page, whatever it says: for one without an envelope, or whose refusals carry data.
  template <class Read>
  void readPage(Read reader, const Reply<typename MadeBy<Read>::Type>& reply) const {
    start(std::nullopt, handTo(std::move(reader), reply));
  }
  // For an answer that is not JSON.
  void readText(const Reply<QString>& reply) const;
  // For one of which only yes or no counts.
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

#pragma once

#include <any>
#include <limits>

#include "mvc/Request.h"
#include "runtime/Clock.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

class HandleBean;
class HandleToken;
using HandleTokenPtr = std::shared_ptr<HandleToken>;

// The event that a token sends. It carries nothing but its type; read the token, which is its target().
class MVCEvent : public EventObject {
 public:
  static constexpr char TOKEN_DESTORY[] = "tokenDestory";
  static constexpr char TOKEN_RESULT[] = "tokenResult";
  static constexpr char TOKEN_PROGRESS[] = "tokenProgress";

  using EventObject::EventObject;
};

// A request on its way from a screen to a model, and back with the answer. If no answer comes in time, the answer is
// ResultCode::TIMEOUT. A ReadRequest can then be answered once more, with its data. After the last answer, a screen's
// RequestQueue calls destory(), which stops the time-out: otherwise, TIMEOUT would follow as a further answer.
class HandleToken : public EventDispatcher {
 public:
  static constexpr int TIMEOUT_MS = 5000;

  // Creates a token, and starts its time-out: that of the request or, if it has none, `usualTimeoutMs`. `reply`
  // receives the first answer, and no later one. Without `reply`, listen to the token's events.
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  static HandleTokenPtr make(const Request<Asked, Answered>& request, const Given& data = {},
                             ReplyTo<Answered> reply = {}, int usualTimeoutMs = TIMEOUT_MS) {
    const HandleTokenPtr token = start(request, std::make_any<Asked>(data), usualTimeoutMs);
    if (reply) token->reply_ = [request, reply](const HandleToken& token) { reply(token.outcome(request)); };
    return token;
  }

  // The name of the request. Before a controller passes the token on to its model, it may replace this name by that of
  // another request with the same types. The model then handles the other request.
  QString eventType;
  QString progressLabel;
  int progressValue = 0;

  template <class Asked, class Answered>
  const Asked& carried(const Request<Asked, Answered>&) const {
    return read<Asked>(reqData_);
  }
  // Returns the answer. Throws an MVCError if there is none yet, or if it is of another type than the request's.
  template <class Asked, class Answered>
  Outcome<Answered> outcome(const Request<Asked, Answered>&) const {
    if (failure_) return *failure_;
    return read<Answered>(resultData_);
  }
  int resultCode() const { return failure_ ? failure_->code : ResultCode::SUCCESS; }
  const std::optional<Failure>& failure() const { return failure_; }
  // Whether the request has timed out and its data may still come.
  bool isLate() const { return isLate_ && failure_; }

  void req(const std::shared_ptr<HandleBean>& bean);
  template <class Asked, class Answered>
  void result(const Request<Asked, Answered>&, const std::type_identity_t<Outcome<Answered>>& outcome) {
    outcome ? settle(std::make_any<Answered>(*outcome), {}) : result(outcome.failure());
  }
  void result(const Failure& failure) { settle({}, failure); }
  void progress(const QString& label, int value = 0);
  // Ends the request: no answer follows, and one that comes later is ignored.
  void destory();
  bool destroyed() const { return destroyed_; }

 private:
  HandleToken() = default;
  static HandleTokenPtr start(const RequestName& request, std::any data, int usualTimeoutMs);
  void settle(std::any data, std::optional<Failure> failure);
  template <class T>
  const T& read(const std::any& data) const {
    const T* const value = std::any_cast<T>(&data);
    if (!value) wrongTypes();
    return *value;
  }
  [[noreturn]] void wrongTypes() const;

  std::any reqData_, resultData_;
  std::optional<Failure> failure_;
  std::function<void(const HandleToken&)> reply_;
  bool destroyed_ = false, isLate_ = false;
  Timer timeout_;
  // Data that come after this time (Clock::now()) are replaced by a time-out, since `timeout_` does not run while the
  // device sleeps. Requests that only read have no such limit.
  qint64 wantedUntil_ = std::numeric_limits<qint64>::max();
};

// Lets a model answer a request. Call this object with the data or a Failure, now or later. Or pass it as the Reply of
// a call to a server: the result of that call then becomes the answer.
template <class Data>
class Answer : public Reply<Data> {
 public:
  template <class Asked>
  Answer(const Request<Asked, Data>& request, const HandleTokenPtr& token)
      : Reply<Data>([request, token](const Outcome<Data>& outcome) { token->result(request, outcome); }),
        token_(token) {}

  void progress(const QString& label, int value = 0) const { token_->progress(label, value); }
  // Ends the request without an answer.
  void close() const { token_->destory(); }

 private:
  HandleTokenPtr token_;
};

}  // namespace velmora

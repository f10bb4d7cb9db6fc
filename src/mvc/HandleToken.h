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

// What a token raises. It carries nothing but its type: read the token that is its target.
class MVCEvent : public EventObject {
 public:
  static constexpr char TOKEN_DESTORY[] = "tokenDestory";
  static constexpr char TOKEN_RESULT[] = "tokenResult";
  static constexpr char TOKEN_PROGRESS[] = "tokenProgress";

  using EventObject::EventObject;
};

// A request on its way from a screen through its controller to a model, and back. It answers itself with
// ResultCode::TIMEOUT when nobody has destroyed it in time; one that reads can then be answered once more, with its
// data. What it carries and what it was answered with can be reached only by naming its Request; naming one of other
// types raises MVCError.
class HandleToken : public EventDispatcher {
 public:
  static constexpr int TIMEOUT_MS = 5000;

  // The time-out counts from here; the request's own holds over the usual one. With a reply, the first answer destroys
  // the token and then goes there.
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  static HandleTokenPtr make(const Request<Asked, Answered>& request, const Given& data = {},
                             ReplyTo<Answered> reply = {}, int usualTimeoutMs = TIMEOUT_MS) {
    const HandleTokenPtr token = start(request, std::make_any<Asked>(data), usualTimeoutMs);
    if (reply) token->reply_ = [request, reply](const HandleToken& token) { reply(token.outcome(request)); };
    return token;
  }

  QString eventType;  // a controller may re-aim a token, at a request of the same types, before it passes it on
  QString progressLabel;
  int progressValue = 0;

  template <class Asked, class Answered>
  const Asked& carried(const Request<Asked, Answered>&) const {
    return read<Asked>(reqData_);
  }
  // Of a token that was answered.
  template <class Asked, class Answered>
  Outcome<Answered> outcome(const Request<Asked, Answered>&) const {
    if (failure_) return *failure_;
    return read<Answered>(resultData_);
  }
  int resultCode() const { return failure_ ? failure_->code : ResultCode::SUCCESS; }
  const std::optional<Failure>& failure() const { return failure_; }
  // It has run out of time, and its data may still come.
  bool isLate() const { return isLate_ && failure_; }

  void req(const std::shared_ptr<HandleBean>& bean);
  template <class Asked, class Answered>
  void result(const Request<Asked, Answered>&, const std::type_identity_t<Outcome<Answered>>& outcome) {
    outcome ? settle(std::make_any<Answered>(*outcome), {}) : result(outcome.failure());
  }
  void result(const Failure& failure) { settle({}, failure); }
  void progress(const QString& label, int value = 0);
  // No answer follows; one that comes later is dropped.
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
  qint64 wantedUntil_ = std::numeric_limits<qint64>::max();  // by the clock on the wall; a read is so for good
};

// A model's end of a request. Call it with the data or a Failure, now or later, or hand it to a call as its Reply.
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

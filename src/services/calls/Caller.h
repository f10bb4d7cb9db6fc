#pragma once

#include <map>

#include "model/UserSession.h"
#include "mvc/Outcome.h"
#include "runtime/Clock.h"

namespace velmora {

// The base of the classes that send requests to servers, such as WebCalls. A model has an object of such a class as a
// member. Once that object is destroyed or the merchant's session has ended, answers are no longer reported. But a
// request that was sent already still takes effect at the server.
class Caller : private CallbackOwner {
 public:
  // How long the answer to a read is awaited. A screen reports a time-out sooner, but still shows a later answer to a
  // ReadRequest.
  static constexpr qint64 LISTENING_MS = 30'000;
  // If a read has had no answer for this time, it is sent again, unless it has a deadline of its own or is a
  // WebCalls::post(). Also use this time as the deadline of a read on which a next step depends, such as a purchase:
  // LISTENING_MS would be too long.
  static constexpr int ANSWER_MS = 10'000;

  // Ignores the answers to all calls made so far. Their replies are not called, not even with a failure.
  void cancel() { waiting_.clear(); }

 protected:
  Caller() : merchantGone_(UserSession::instance().onEnd([this] { cancel(); })) {}
  ~Caller() = default;

  // Returns a function that passes the first outcome to `reply`. At the deadline, `reply` receives `failure` instead.
  template <class Data>
  Reply<Data> await(qint64 deadlineMs, const Failure& failure, const Reply<Data>& reply) {
    const quint64 call = ++calls_;
    const Reply<Data> end = bound([this, call, reply](const Outcome<Data>& outcome) {
      if (waiting_.erase(call)) reply(outcome);
    });
    Waiting& waiting = waiting_[call];
    waiting.end = [end, failure] { end(failure); };
    waiting.deadline.start(deadlineMs, waiting.end);
    return end;
  }
  // Call it when no answer can come any more. Ends all calls as if their deadlines had passed: each reply receives the
  // `failure` that was given to await().
  void endAll() {
    for (auto& [call, waiting] : waiting_) waiting.deadline.start(0, waiting.end);
  }

 private:
  struct Waiting {
    Timer deadline;
    std::function<void()> end;
  };

  std::map<quint64, Waiting> waiting_;  // the calls under way, by the numbers that await() gives them
  quint64 calls_ = 0;
  const Subscription merchantGone_;
};

}  // namespace velmora

#pragma once

#include <map>

#include "model/UserSession.h"
#include "mvc/Outcome.h"
#include "runtime/Clock.h"

namespace velmora {

// Base of the ways to ask a server. Whoever asks holds one as a member: its calls end by their deadline at the latest,
// and nothing more is heard of them once it is gone, or the merchant is. What was sent is not called back.
class Caller : private CallbackOwner {
 public:
  // How long the answer to a read is listened for: a screen says sooner that there is none, and shows it all the same.
  static constexpr qint64 LISTENING_MS = 30'000;
  // What takes longer passes for lost. Name this as the deadline of a read that a further step waits for.
  static constexpr int ANSWER_MS = 10'000;

  // Nothing more is heard of the calls so far.
  void cancel() { waiting_.clear(); }

 protected:
  Caller() : merchantGone_(UserSession::instance().onEnd([this] { cancel(); })) {}
  ~Caller() = default;

  // The way to the reply for the first outcome that comes; at the deadline that is the failure given here.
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
  // No answer comes any more.
  void endAll() {
    for (auto& [call, waiting] : waiting_) waiting.deadline.start(0, waiting.end);
  }

 private:
  struct Waiting {
    Timer deadline;
    std::function<void()> end;
  };

  std::map<quint64, Waiting> waiting_;  // the calls under way
  quint64 calls_ = 0;
  const Subscription merchantGone_;
};

}  // namespace velmora

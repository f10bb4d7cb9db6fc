#pragma once

#include <map>

#include "model/UserSession.h"
#include "mvc/Outcome.h"
#include "runtime/Clock.h"

namespace velmora {

// Base of the ways to ask a server. Whoever asks holds one as a member: its calls end by their deadline at the latest,
// and nothing more is heard of them once it is gone, or the merchant is. What was sent is not called back.
class Caller : private Owner {
 public:
  // Nothing more is heard of the calls so far.
  void cancel() { deadlines_.clear(); }

 protected:
  Caller() : merchantGone_(UserSession::instance().onEnd([this] { cancel(); })) {}
  ~Caller() = default;

  // The way to the reply for the first outcome that comes; at the deadline that is the failure given here.
  template <class Data>
  Reply<Data> await(qint64 deadlineMs, const Failure& failure, const Reply<Data>& reply) {
    const quint64 call = ++calls_;
    const Reply<Data> end = bound([this, call, reply](const Outcome<Data>& outcome) {
      if (deadlines_.erase(call)) reply(outcome);
    });
    deadlines_[call].start(deadlineMs, [end, failure] { end(failure); });
    return end;
  }

 private:
  std::map<quint64, Timer> deadlines_;  // of the calls under way
  quint64 calls_ = 0;
  Subscription merchantGone_;
};

}  // namespace velmora

#pragma once

#include <QtCore/QScopedValueRollback>
#include <map>

#include "model/UserSession.h"
#include "mvc/HandleToken.h"

namespace velmora {

// Base of the ways to ask a server. Whoever asks holds one as a member: its calls end by their deadline at the latest,
// and nothing more is heard of them once it is gone, or the merchant is. What was sent is not called back.
class Caller : private Owner {
 public:
  // How long a server may say nothing to what the merchant waits for, and how soon it is asked once more. A call that
  // names this as its deadline is a read, too, where no request stands behind it.
  static constexpr qint64 READ_MS = 60'000, AGAIN_MS = 20'000;

  // Nothing more is heard of the calls so far.
  void cancel() { waiting_.clear(); }

 protected:
  Caller();
  ~Caller() = default;

  // The way to the reply for the first outcome that comes; at the deadline that is the failure given here.
  template <class Data>
  Reply<Data> await(qint64 deadlineMs, const Failure& failure, const Reply<Data>& reply) {
    const quint64 call = ++calls_;
    const Reply<Data> end = bound([this, call, reply, reading = HandleToken::reading](const Outcome<Data>& outcome) {
      if (isLostWithTheLine(call, outcome ? nullptr : &outcome.failure()) || !waiting_.erase(call)) return;
      const QScopedValueRollback goesOn(HandleToken::reading, reading);
      reply(outcome);
    });
    Waiting& waiting = waiting_[call];
    waiting.end = [end, failure] { end(failure); };
    waiting.deadline.start(deadlineMs, waiting.end);
    return end;
  }
  static qint64 deadlineFor(qint64 ownMs, qint64 usualMs) {
    return ownMs > 0 ? ownMs : HandleToken::reading ? READ_MS : usualMs;
  }
  // The same for a read, as long as its screen waits: it is sent once there is a line, and again after a silence or a
  // break.
  template <class Data, std::invocable<const Reply<Data>&> Send>
  void awaitRead(bool isLineUp, const Failure& failure, const Reply<Data>& reply, Send send) {
    const Reply<Data> end = await(READ_MS, failure, reply);
    keepAsking([send, end] { send(end); }, isLineUp);
  }
  // No answer comes any more: what no screen waits for ends now.
  void lineIsGone();

 private:
  struct Waiting {
    Timer deadline;  // stands still while a read waits for the line
    std::function<void()> end;
    std::function<void()> send = {};  // of a read; again at each turn of the timer
    Timer again = {};
    HandleTokenPtr reading = {};  // null where no request stands behind it

    bool isWanted() const { return send && !(reading && reading->destroyed()); }
  };
  void keepAsking(std::function<void()> send, bool isLineUp);
  void ask(Waiting& waiting);
  void rest(Waiting& waiting);
  bool isLostWithTheLine(quint64 call, const Failure* failure);

  std::map<quint64, Waiting> waiting_;  // the calls under way
  quint64 calls_ = 0;
  Timer lineIsBack_;
  const Subscription merchantGone_, lineChanged_;
};

}  // namespace velmora

#pragma once

#include <QtCore/QTimer>
#include <functional>
#include <map>
#include <memory>

namespace velmora {

// The one source of time: the time of day, timers and frames. The app runs it in real time; a test steps it by hand,
// so that a time-out of 15 s takes no time.
class Clock {
 public:
  static constexpr int FRAME_MS = 16;

  static Clock& instance();

  // Milliseconds since 1970-01-01 UTC. Timers do not depend on it: it may jump when the device's time is set.
  qint64 now() const;
  // Milliseconds that only ever grow.
  qint64 ticks() const;

  // From here on time stands still but for advance().
  void setManualTime(qint64 now = 1'700'000'000'000);
  // Runs what falls due within the next milliseconds, in order, each at its own time.
  void advance(qint64 milliseconds);

 private:
  friend class Timer;
  friend void callLater(qint64, std::function<void()>);
  struct Entry {
    std::function<void()> run;
    qint64 due = 0;
    quint64 order = 0;
  };
  using Key = std::pair<qint64, quint64>;

  Clock();
  std::shared_ptr<Entry> add(qint64 due, std::function<void()> run);
  void remove(const Entry& entry);
  void runDue(qint64 until);
  void arm();

  std::map<Key, std::shared_ptr<Entry>> entries_;
  quint64 order_ = 0;
  QElapsedTimer elapsed_;
  QTimer alarm_;
  bool byHand_ = false;
  qint64 handTicks_ = 0;
  qint64 handStart_ = 0;
};

// A one-shot or repeating timer that ends with its owner. Starting it again drops the earlier run.
class Timer {
 public:
  Timer() = default;
  Timer(const Timer&) = delete;
  Timer& operator=(const Timer&) = delete;
  ~Timer() { stop(); }

  void start(qint64 milliseconds, std::function<void()> run);
  void repeat(qint64 milliseconds, std::function<void()> run);
  void stop();
  bool running() const { return entry_ && entry_->run; }

 private:
  std::shared_ptr<Clock::Entry> entry_;
};

// Runs once, later, whatever becomes of the caller: pass a function bound to its owner.
void callLater(qint64 milliseconds, std::function<void()> run);

}  // namespace velmora

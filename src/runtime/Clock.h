#pragma once

#include <QtCore/QTimer>
#include <functional>
#include <map>
#include <memory>

namespace velmora {

// The source of time for the whole app: the time of day, timers and frames. A test can move the clock forward by hand,
// so that it need not wait for time-outs.
class Clock {
 public:
  static constexpr int FRAME_MS = 16;

  static Clock& instance();

  // Milliseconds since 1970-01-01 UTC. Timers do not depend on it: it may jump when the device's time is set.
  qint64 now() const;
  // Returns a count of milliseconds that never goes back. It stops while the device sleeps, and so do all timers. For a
  // deadline that must hold then, too, use now().
  qint64 ticks() const;

  // Sets the time of day and stops the clock. From then on only advance() moves it.
  void setManualTime(qint64 now = 1'700'000'000'000);
  // Moves the stopped clock forward, and runs the timers that fall due on the way: in order, each at its own time.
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

// A one-shot or repeating timer. Destroying it or starting it again cancels its next run.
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

// Calls the function once, after this time. This cannot be cancelled, so pass a function that is bound to its owner.
void callLater(qint64 milliseconds, std::function<void()> run);

}  // namespace velmora

#include "runtime/Clock.h"

#include "runtime/Guard.h"

namespace velmora {

Clock& Clock::instance() {
  // Never destroyed: widgets that are destroyed when the process ends may still stop their timers.
  static Clock* const clock = new Clock;
  return *clock;
}

Clock::Clock() {
  elapsed_.start();
  alarm_.setSingleShot(true);
  alarm_.setTimerType(Qt::PreciseTimer);
  QObject::connect(&alarm_, &QTimer::timeout, [this] {
    runDue(ticks());
    arm();
  });
}

qint64 Clock::now() const {
  return byHand_ ? handStart_ + handTicks_ : QDateTime::currentMSecsSinceEpoch();
}

qint64 Clock::ticks() const {
  return byHand_ ? handTicks_ : elapsed_.elapsed();
}

void Clock::setManualTime(qint64 now) {
  if (!byHand_) handTicks_ = elapsed_.elapsed();
  byHand_ = true;
  handStart_ = now - handTicks_;
  alarm_.stop();
}

void Clock::advance(qint64 milliseconds) {
  const qint64 end = handTicks_ + milliseconds;
  runDue(end);
  handTicks_ = end;
}

std::shared_ptr<Clock::Entry> Clock::add(qint64 due, std::function<void()> run) {
  auto entry = std::make_shared<Entry>(Entry{std::move(run), due, ++order_});
  entries_.emplace(Key{entry->due, entry->order}, entry);
  arm();
  return entry;
}

void Clock::remove(const Entry& entry) {
  entries_.erase({entry.due, entry.order});
}

void Clock::runDue(qint64 until) {
  // Leave timers that are started during this loop to the next call: otherwise a timer of 0 ms that restarts itself
  // would block the window. In a test that sets the time (byHand_), they run in this call.
  const quint64 last = byHand_ ? ~0ull : order_;
  for (auto next = entries_.begin(); next != entries_.end() && next->first.first <= until;) {
    if (next->first.second > last) {
      ++next;
      continue;
    }
    const auto entry = next->second;
    entries_.erase(next);
    if (byHand_) handTicks_ = std::max(handTicks_, entry->due);
    const auto run = std::exchange(entry->run, nullptr);
    guarded("timer", run);
    next = entries_.begin();
  }
}

void Clock::arm() {
  if (byHand_) return;
  if (entries_.empty()) return alarm_.stop();
  alarm_.start(int(std::clamp<qint64>(entries_.begin()->first.first - ticks(), 0, 1'000'000'000)));
}

void Timer::start(qint64 milliseconds, std::function<void()> run) {
  stop();
  Clock& clock = Clock::instance();
  entry_ = clock.add(clock.ticks() + std::max<qint64>(milliseconds, 0), std::move(run));
}

void Timer::repeat(qint64 milliseconds, std::function<void()> run) {
  const qint64 step = std::max<qint64>(milliseconds, 1);
  // Start the next run's timer before calling the function: the function may call stop() to end the repetition, but an
  // exception must not end it.
  start(step, [this, step, run = std::move(run)] {
    const auto again = run;
    repeat(step, again);
    again();
  });
}

void Timer::stop() {
  const auto entry = std::exchange(entry_, nullptr);
  if (entry && entry->run) Clock::instance().remove(*entry);
}

void callLater(qint64 milliseconds, std::function<void()> run) {
  Clock& clock = Clock::instance();
  clock.add(clock.ticks() + std::max<qint64>(milliseconds, 0), std::move(run));
}

}  // namespace velmora

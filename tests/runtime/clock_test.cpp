/*
 * Moves the shared clock by hand and checks which timer callbacks run, when, and in what order. No
 * real time passes, so the expected times are exact.
 */
#include <gmock/gmock.h>

#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;

TEST(Clock, RunsTimersInOrderEachAtItsOwnTime) {
  Clock& clock = Clock::instance();
  const qint64 start = clock.now();
  std::vector<std::pair<QString, qint64>> runs;
  Timer once, again, stopped;
  const auto note = [&](const char* name) { return [&, name] { runs.emplace_back(name, clock.now() - start); }; };
  once.start(25, note("once"));
  again.repeat(10, note("again"));
  stopped.start(5, note("stopped"));
  stopped.stop();
  clock.advance(30);
  again.stop();
  clock.advance(100);
  // The call at 20 comes before the one at 25, although the timer for 25 was started first. The
  // timer for 5 was stopped before time moved.
  EXPECT_THAT(runs, ElementsAre(std::pair<QString, qint64>{"again", 10}, std::pair<QString, qint64>{"again", 20},
                                std::pair<QString, qint64>{"once", 25}, std::pair<QString, qint64>{"again", 30}));
  EXPECT_EQ(clock.now() - start, 130);
}

TEST(Clock, ATimerMayStopOrDropItselfAndAnErrorEndsNothing) {
  LogLines log;
  int runs = 0;
  auto timer = std::make_unique<Timer>();
  timer->repeat(10, [&] {
    if (++runs == 1) throw std::runtime_error("broken");
    // This destroys the timer inside its own callback.
    timer.reset();
  });
  Clock::instance().advance(100);
  EXPECT_EQ(runs, 2);
  EXPECT_EQ(log.lines, QStringList{"timer: broken"});
}

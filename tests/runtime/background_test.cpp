/*
 * Checks how two lanes of background work share the machine and what becomes of them at shutdown.
 * The first test blocks the strangers' lane with one job and sees that later work still gets
 * through. The second ends the background work while a job is running.
 */
#include <gtest/gtest.h>

#include "runtime/Background.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

TEST(Background, WhatAStrangerSentHoldsUpNothingElse) {
  const auto release = std::make_shared<QSemaphore>();
  QStringList done;
  const auto note = [&done](const char* name) { return [&done, name](const bool&) { done += name; }; };
  // The wait gives up after 20 seconds, so a lane that is really blocked fails the test instead of
  // hanging it.
  inBackground<bool>([release] { return release->tryAcquire(1, 20'000); }, note("heavy"), Lane::STRANGERS);
  inBackground<bool>([] { return true; }, note("light"), Lane::STRANGERS);
  EXPECT_TRUE(waitFor([&] { return done.size() == 1; }));
  inBackground<bool>([] { return true; }, note("merchant's"));
  EXPECT_TRUE(waitFor([&] { return done.size() == 2; }));
  release->release();
  EXPECT_TRUE(waitFor([&] { return done.size() == 3; }));
  EXPECT_EQ(done, QStringList({"light", "merchant's", "heavy"}));
}

TEST(Background, TheEndWaitsForTheMerchantsWorkAlone) {
  // Calls background::end() in a process of its own each time, since nothing runs in the background afterwards.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto endDuring = [](Lane lane) {
    static std::atomic<int> state = 0;  // 1 while the work runs, 2 when it is done
    const auto work = [] {
      state = 1;
      QThread::sleep(3);
      return ++state > 0;
    };
    inBackground<bool>(work, [](const bool&) {}, lane);
    while (state == 0) QThread::yieldCurrentThread();
    const bool isAllDone = background::end();
    // Exit code 2 shows that the work had finished, 1 that end() returned true too early, and 0
    // that it returned false.
    std::_Exit(isAllDone ? state.load() : 0);
  };
  EXPECT_EXIT(endDuring(Lane::STRANGERS), testing::ExitedWithCode(0), "");
  EXPECT_EXIT(endDuring(Lane::MERCHANT), testing::ExitedWithCode(2), "");
}

}  // namespace
}  // namespace velmora

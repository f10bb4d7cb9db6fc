#include <gtest/gtest.h>

#include "runtime/Background.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

TEST(Background, WhatAStrangerSentHoldsUpNothingElse) {
  const auto release = std::make_shared<QSemaphore>();
  QStringList done;
  const auto note = [&done](const char* name) { return [&done, name](const bool&) { done += name; }; };
  inBackground<bool>([release] { return release->tryAcquire(1, 20'000); }, note("heavy"), Lane::STRANGERS);
  inBackground<bool>([] { return true; }, note("light"), Lane::STRANGERS);
  EXPECT_TRUE(waitFor([&] { return done.size() == 1; }));
  inBackground<bool>([] { return true; }, note("merchant's"));
  EXPECT_TRUE(waitFor([&] { return done.size() == 2; }));
  release->release();
  EXPECT_TRUE(waitFor([&] { return done.size() == 3; }));
  EXPECT_EQ(done, QStringList({"light", "merchant's", "heavy"}));
}

}  // namespace
}  // namespace velmora

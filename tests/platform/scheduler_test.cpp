/*
 * Checks a scheduler that calls methods every so many seconds, and then the PlatformManager that
 * hands out the services. A fake clock drives the time, and each client notes the second and the
 * name of its runs, so "3one" shows both when and in which order callbacks ran. The fixture uses a
 * plain timer, while the tests of the source let a fake phone's alarm send the ticks or stay
 * silent.
 */
#include <gmock/gmock.h>

#include "FakeBridge.h"
#include "platform/IMTimer.h"
#include "platform/PlatformManager.h"
#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

// Notes at which second each callback ran.
struct Client : CallbackOwner {
  explicit Client(IMTimer& timer) : timer(timer) {}
  void one() { note("one"); }
  void two() { note("two"); }
  // Adds itself while it is being called. The runs "3again" and "6again" show that this neither
  // doubles the callback nor runs it at once.
  void again() {
    note("again");
    timer.add(3, {this, &Client::again});
  }
  // Changes the list in the middle of a round: `two` stands later in the same round and must not
  // run any more.
  void removesItselfAndTwo() {
    note("removes");
    timer.remove(2, {this, &Client::removesItselfAndTwo});
    timer.remove(2, {this, &Client::two});
  }
  void breaks() { throw std::runtime_error("broken"); }
  // The division drops fractions, so a run 1,600 ms after `start` is noted as second 1.
  void note(const char* name) { runs.push_back(std::to_string((Clock::instance().ticks() - start) / 1000) + name); }

  IMTimer& timer;
  qint64 start = Clock::instance().ticks();
  std::vector<std::string> runs;
};

struct Scheduler : testing::Test {
  // Declared before `client`, which keeps a reference to it, and so destroyed after it.
  IMTimer timer{std::make_unique<IosTimer>(IMTimer::TIMER_GAP)};
  Client client{timer};
  static void seconds(int count) { Clock::instance().advance(count * 1000); }
};

}  // namespace

TEST_F(Scheduler, CallsEachEveryThatManySecondsInTheOrderOfAdding) {
  timer.add(3, {&client, &Client::one});
  timer.add(2, {&client, &Client::two});
  timer.remove(2, {&client, &Client::one});  // ignored: added with another interval
  timer.add(0, {&client, &Client::one});     // never runs
  seconds(6);
  // At second 6 both are due, and `one` comes first because it was added first, although its
  // interval is longer.
  EXPECT_THAT(client.runs, ElementsAre("2two", "3one", "4two", "6one", "6two"));
  client.runs.clear();
  timer.remove(2, {&client, &Client::two});
  seconds(2);
  // The clock stands at 8 s, so the next run is at 8 + 3 = 11 s. Had the old count gone on, it
  // would have been at 9 s.
  timer.add(3, {&client, &Client::one});  // counts from now
  seconds(3);
  EXPECT_THAT(client.runs, ElementsAre("11one"));
}

TEST_F(Scheduler, ACallbackMayChangeTheListOrFail) {
  LogLines log;
  timer.add(2, {&client, &Client::removesItselfAndTwo});
  // Throws in each round in which it is called. The callbacks after it must still run, which
  // "2one" shows.
  timer.add(2, {&client, &Client::breaks});
  timer.add(2, {&client, &Client::two});
  timer.add(2, {&client, &Client::one});
  timer.add(3, {&client, &Client::again});
  seconds(7);
  EXPECT_THAT(client.runs, ElementsAre("2removes", "2one", "3again", "4one", "6one", "6again"));
}

TEST_F(Scheduler, ForgetsCallbacksWhoseObjectIsGone) {
  {
    // Destroyed at the end of the block without remove(). The scheduler must then drop its
    // callback and, with none left, stop, which the single log line shows.
    Client gone(timer);
    timer.add(1, {&gone, &Client::one});
  }
  LogLines log;
  seconds(3);
  EXPECT_THAT(log.lines, ElementsAre("停止计时"));
}

TEST(SchedulerSource, CountsTicksThatLieHalfASecondApart) {
  FakeBridge::Installed phone;
  IMTimer timer(IMTimer::sourceFor("android"));
  Client client(timer);
  timer.add(1, {&client, &Client::one});
  EXPECT_EQ(phone.takeCalls(), QStringList({"alarmcontext.createManager()", "alarmcontext.start(1000)"}));
  // The ticks come at 1.0, 1.3, 1.6 and 6.6 s. The one at 1.3 is too close to the last and is
  // skipped, the one at 1.6 lies 600 ms after 1.0 and counts, and the long gap counts as one tick,
  // not five.
  for (int wait : {1000, 300, 300, 5000}) {
    Clock::instance().advance(wait);
    phone->tell("alarmcontext", "alarm_ontime");
  }
  EXPECT_THAT(client.runs, ElementsAre("1one", "1one", "6one"));
}

TEST(SchedulerSource, TakesThePlainTimerWhenThePhonesAlarmStaysSilent) {
  FakeBridge::Installed phone;
  IMTimer timer(IMTimer::sourceFor("android"));
  Client client(timer);
  timer.add(1, {&client, &Client::one});
  timer.remove(1, {&client, &Client::one});
  // The scheduler is stopped now, since it has no callbacks. So the phone's alarm sends no ticks. The scheduler must
  // not take this for a fault, and replace the alarm by a plain timer.
  Clock::instance().advance(10'000);
  timer.add(1, {&client, &Client::one});
  phone.takeCalls();
  // Counts the seconds from the second start, so the 10 s of the pause do not show in the names.
  client.start = Clock::instance().ticks();
  Clock::instance().advance(5000);
  EXPECT_EQ(phone.takeCalls(), QStringList("alarmcontext.stop()"));
  // No tick comes from the alarm. The first run is at second 4 because the silence must last a
  // while before the plain timer takes over, which then ticks each second.
  EXPECT_THAT(client.runs, ElementsAre("4one", "5one"));
}

TEST(PlatformManager, IsTheOneDoorToTheServices) {
  PlatformManager platform;
  EXPECT_EQ(platform.timer(), nullptr);
  platform.regMainApp(nullptr, "android");
  EXPECT_EQ(platform.platformType(), "android");
  EXPECT_NE(platform.timer(), nullptr);
  EXPECT_EQ(&platform.fileManager(), &platform.fileManager());
  // The desktop's service, since the test has installed no NativeBridge, through which the app calls a phone.
  EXPECT_TRUE(platform.fileManager().isSupported());
}

TEST(PlatformManager, ConfiguresTheSharingKitOfAnIosPhoneOnly) {
  struct Kit : IShareKit {
    void open(const QString&, bool) override { ++opened; }
    void configure(const std::vector<Target>& to, const QJsonObject&) override { targets.push_back(to); }
    void share(Target, const ShareContent&) override {}
    int opened = 0;
    std::vector<std::vector<Target>> targets;
  };
  FakeBridge::Installed phone;
  // The number is how often configure() must be called: not at all on Android, and five times on
  // iOS.
  for (const auto& [type, records] : {std::pair{"android", 0u}, {"ios", 5u}}) {
    const auto kit = std::make_shared<Kit>();
    phone->kit = kit;
    PlatformManager platform;
    platform.regMainApp(nullptr, type);
    EXPECT_EQ(&platform.share(), kit.get());
    // Asks a second time to show that the kit is opened once and then reused.
    EXPECT_EQ(&platform.share(), kit.get());
    EXPECT_EQ(kit->opened, 1);
    EXPECT_EQ(kit->targets.size(), records);
  }
}

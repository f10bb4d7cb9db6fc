/*
 * Tests how a change that the merchant asks for is sent, and how its end is told to him through
 * silence, refusal, closed screens and logouts. A change goes from a screen, or straight from
 * Changes, through an optional check to a handler that as a rule notes it in `sent` and keeps its
 * reply. The test then plays the server: it calls the kept replies in any order, moves the clock,
 * and reads the hints and questions on the stage. Changes, the session and the hints are shared
 * singletons, so the fixture sets them up anew, and some tests replace a definition.
 */
#include <QtCore/QTemporaryDir>

#include "ScreenTest.h"
#include "model/Settings.h"
#include "model/UserInfo.h"
#include "runtime/TextField.h"
#include "services/changes/Changes.h"
#include "sql/SQLManager.h"
#include "test_support/FullDisk.h"
#include "ui/alerts/PassingHint.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Wish {
  QString id;
  int days = 1;
  bool operator==(const Wish&) const = default;
};
// To push a listing twice has a double effect. So PUSH is not repeatable(), unlike PIN and UNPIN.
constexpr Change<Wish, int> PUSH{"push", "推送"};
// These have no second type argument, so their replies carry Nothing, where a reply to PUSH
// carries an int.
constexpr Change<QString> PIN{"pin", "置顶"}, UNPIN{"unpin", "取消置顶"};
struct Draft {
  QString id, text;
  bool operator==(const Draft&) const = default;
};
constexpr Change<Draft> SAVE{"save", "保存"};

// Makes ask() and push() of Screen public, so that the tests can act as the merchant does on this
// screen.
struct Listings : Screen {
  Listings() : Screen("房源") {}
  using Screen::ask, Screen::push;
  // Returns the pending request, so that a test can add orElse(). An entry in `heard` means that
  // the success reached the screen itself; a hint alone leaves no entry.
  PendingRequest& push(const QString& id, int days = 1) {
    return ask(PUSH, Wish{id, days}, Cover::BUSY, [this](int left) { heard << QString("%1 left").arg(left); });
  }
  // All drafts have the id "form". So two saves with different texts concern the same thing, and
  // the later one replaces the earlier one.
  PendingRequest& save(const QString& text) { return ask(SAVE, Draft{"form", text}); }
  QStringList heard;
};

// Tests changes at a server that holds its answers back until the test gives them.
class ChangesTest : public ScreenTest {
 protected:
  // The base class and all members are ready by now, and `screen` is already open. The handlers
  // below capture `this` and fill the lists of the fixture.
  ChangesTest() {
    UserSession::instance().end();
    // Each test has a folder of its own, which starts empty and is deleted with the fixture.
    Settings::instance().dataFolder = folder_.path();
    sql_.initSQLDB("1001");
    user.setIsOffline(false);
    Changes& changes = Changes::instance();
    changes
        .define(PUSH,
                [this](const Wish& wish, const auto& reply) {
                  // Keeps the reply without calling it, so that a push stays unanswered until the
                  // test calls pushes.at(n).
                  sent << QString("push %1 for %2").arg(wish.id).arg(wish.days);
                  pushes.push_back(reply);
                })
        .to([](const Wish& wish) {
          return ChangeTarget{wish.id, "两居室"};
        })
        .after([this](const Wish&, const Reply<Nothing>& ready) {
          // isSlow comes before obstacle: a slow check is kept in `checks` and passes or fails
          // when the test says so. With neither set, the check passes at once, so a push that
          // needs no question is in `pushes` as soon as push() returns.
          isSlow ? checks.push_back(ready) : obstacle ? ready(*obstacle) : ready(Nothing());
        })
        .then([this](const Wish& wish, int) { followed << wish.id; });
    // Defines the two changes as opposites, each undoing the other. The name is copied into the
    // handlers, since they run long after this loop has ended. Both put their replies into `pins`,
    // in the order of sending.
    for (const auto& [change, other] : {std::pair(PIN, UNPIN), {UNPIN, PIN}})
      changes
          .define(change,
                  [this, name = change.string()](const QString& id, const auto& reply) {
                    sent << name + ' ' + id;
                    pins.push_back(reply);
                  })
          .repeatable()
          .undoing(other)
          .then([this, name = change.string()](auto&, auto&) { followed << name; });
    changes
        .define(SAVE,
                [this](const Draft& draft, const auto& reply) {
                  sent << "save " + draft.text;
                  saves.push_back(reply);
                })
        .to([](const Draft& draft) { return ChangeTarget{draft.id}; })
        .repeatable()
        .then([this](const Draft& draft, auto&) { followed << draft.text; });
  }
  // Runs while the members still exist, to which the handlers and subscriptions write.
  ~ChangesTest() override {
    UserSession::instance().end();
    user.setIsOffline(true);
  }

  // Waits before the tap: a question that opens by itself ignores all taps for REACTION_MS.
  void tap(const QString& answer) {
    seconds(1);
    ScreenTest::tap(answer);
    seconds(0.1);
  }
  // Looks for a visible label with exactly this text, anywhere on the stage. A question with
  // another time or price does not count.
  bool isAsked(const QString& question) const {
    frames(2);
    return labelOf(question, *stage);
  }
  // Returns the time as the questions show it.
  static QString now() { return TimeShift::ShowTime(Clock::instance().now()); }
  // The constructor has set the user online, so he must go offline first. Otherwise, setting him
  // online would change nothing.
  void logInAnew() {
    for (const bool isOffline : {true, false}) user.setIsOffline(isOffline);
  }

  // The clock starts at a full minute, since the questions show the minute.
  const std::shared_ptr<Listings> screen = (Clock::instance().setManualTime(1'700'000'040'000), open<Listings>());
  // Computed once, after the initializer of `screen` has set the clock. It names the time of the
  // unanswered push, not of the repetition, and so fits pushes made in the first minute of the
  // test.
  const QString question = "“两居室”" + now() + "的推送没有收到回复，可能已经成功。确定仍要推送吗？";

  UserInfo user;
  // The replies in the order of sending: pushes.at(0) answers the first push that went out. A push
  // that is held back by a question or a check has no entry yet.
  std::vector<Reply<int>> pushes;
  std::vector<Reply<Nothing>> pins, saves, checks;
  // `sent` holds what reached the server. `followed` holds what was run after a success, both by
  // then() and by the subscription to PUSH below.
  QStringList sent, followed;
  bool isSlow = false;
  // If set, the check before a push fails with this, and the push does not go out.
  std::optional<Failure> obstacle;
  // After `silence`, the change may still have been done, so it stays open. `refusal` is an
  // answer, and settles the try that it belongs to.
  const Failure silence{ResultCode::TIMEOUT}, refusal{ResultCode::FAIL_OTHER_SERVER, "余额不足"};

 private:
  // Members are destroyed in reverse order: first the subscription, then the database, and its
  // folder last.
  QTemporaryDir folder_;
  SQLManager sql_;
  const Subscription told_ = Framework::listen(
      PUSH, [this](const Wish& wish, int left) { followed << QString("%1 on the bus: %2").arg(wish.id).arg(left); });
};

// The end is told in one of two forms. If the screen still waits, the hint has no name and the
// screen hears the result. If it is covered, hidden or closed, the hint names the listing and
// `heard` stays as it is.
TEST_F(ChangesTest, IsSentOnceAndItsEndIsToldOnceWhereverTheMerchantIs) {
  screen->push("a");
  // The same wish again, while the first is on its way, is not sent: `sent` has one entry for "a"
  // at the end.
  screen->push("a");
  EXPECT_TRUE(screen->busy());
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_FALSE(screen->busy());

  screen->push("b");
  open<Screen>("聊天");
  pushes.at(1)(8);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  goBack();
  EXPECT_EQ(takeHint(), "");
  EXPECT_THAT(screen->heard, ElementsAre("9 left")) << "it stays as it is";

  screen->push("c");
  screen->setVisible(false);  // as if another tab were selected
  pushes.at(2)(7);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  screen->setVisible(true);

  screen->push("d");
  goBack();
  pushes.at(3)(refusal);
  EXPECT_EQ(takeHint(), "“两居室”余额不足");
  // The refused "d" is missing here: nothing follows a refusal. For each success, then() runs
  // before the listeners on the bus.
  EXPECT_THAT(followed, ElementsAre("a", "a on the bus: 9", "b", "b on the bus: 8", "c", "c on the bus: 7"));
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push b for 1", "push c for 1", "push d for 1"));
}

TEST_F(ChangesTest, AScreenThatClosesAtWhatFollowsStillTellsItsOwnEnd) {
  Changes::instance()
      .define(PIN, [this](const QString&, const auto& reply) { pins.push_back(reply); })
      .to([](const QString& id) {
        return ChangeTarget{id, "两居室"};
      })
      .then([this](const QString&, Nothing) { screen->close(); });
  screen->ask(PIN, "a");
  pins.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "置顶成功");
}

TEST_F(ChangesTest, WhoPutsThePhoneAwayForAMomentStillWaits) {
  screen->push("a");
  // An app in the background is not a closed or covered screen: the answer still counts as
  // awaited, and reaches the screen.
  ViewNavigator::instance().appIsActivate = false;
  pushes.at(0)(9);
  ViewNavigator::instance().appIsActivate = true;
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
}

TEST_F(ChangesTest, OfTwoThatEndAtTheSameMomentHeReadsBoth) {
  screen->push("a");
  screen->ask(PIN, "b");
  pushes.at(0)(9);
  pins.at(0)(refusal);
  // The first result takes the large hint and the second one a passing hint. takeHint() closes the
  // large one and leaves the other, so both texts can be read.
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_THAT(PassingHint::instance().texts(), ElementsAre("余额不足"));
}

// After a screen has asked for a change, such as a push, only the first of these events is reported to it:
// - The change ends, or the merchant declines to repeat it.
// - No answer has come in time, and the merchant closes the hint that says so.
// - Another screen covers the screen.
// A hint reports a result that comes later.
TEST_F(ChangesTest, AScreenActsOnlyOnAnEndThatItWaitsFor) {
  const auto push = [this] {
    // Notes "silence" for a timeout and "no" for any other failure, so that `heard` shows which
    // event ended the waiting.
    screen->push("a").orElse(
        [this](const Failure& failure) { screen->heard << (failure.code == ResultCode::TIMEOUT ? "silence" : "no"); });
  };
  push();
  seconds(15);
  EXPECT_EQ(takeHint(), "推送还没有收到回复，请先查看结果，再决定是否重试");
  EXPECT_FALSE(screen->busy());
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  push();
  open<Screen>("聊天");
  pushes.at(1)(refusal);
  EXPECT_EQ(takeHint(), "“两居室”余额不足");
  goBack();
  push();
  pushes.at(2)(refusal);
  takeHint();
  push();
  pushes.at(3)(silence);
  takeHint();
  push();
  tap("取消");
  // One entry for each of the five pushes: the hint about the missing answer was closed, another
  // screen covered this one, the server refused, the answer was a timeout, and the merchant
  // declined to repeat. The late success of the first push adds no "9 left".
  EXPECT_THAT(screen->heard, ElementsAre("silence", "silence", "no", "silence", "no"));
}

// A repetition is confirmed in the belief that the first try may have failed. If the first one
// succeeds before the repetition is sent, that belief is outdated, and sending would push the
// listing twice.
TEST_F(ChangesTest, WhatHeAskedForBeforeItsSuccessGoesOutNoMore) {
  const QString words = "上一次已经成功，这一次没有推送";
  screen->push("a");
  seconds(15);
  takeHint();
  screen->push("a", 7);
  // The first push succeeds while the question about the second is open. The question stays, but
  // the confirmation must no longer send anything.
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  EXPECT_TRUE(isAsked(question)) << "his finger is on its way";
  tap("确定");
  EXPECT_EQ(takeHint(), words);
  // This push is sent, since the merchant has read by now that the first one has succeeded.
  screen->push("a", 7);
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push a for 7"));

  seconds(15);
  takeHint();
  isSlow = true;
  screen->push("a", 7);
  tap("确定");
  // This time the success comes after the confirmation, while the check is still running. When the
  // check passes at last, the push must stay unsent, so `sent` remains at two.
  pushes.at(1)(8);
  EXPECT_EQ(takeHint(), words);
  checks.at(0)(Nothing());
  EXPECT_THAT(screen->heard, IsEmpty());
  EXPECT_EQ(sent.size(), 2);
}

TEST_F(ChangesTest, ASuccessWhileHeIsAskedCountsAlsoAfterAnotherTryThatHadNoAnswer) {
  screen->push("a");
  seconds(15);
  takeHint();
  screen->push("a");
  tap("确定");
  pushes.at(1)(silence);
  takeHint();
  screen->push("a");
  // Two tries are open when the third is asked about. The success of the older one must stop the
  // third as well, although the newer one ended in silence.
  pushes.at(0)(9);
  takeHint();
  tap("确定");
  EXPECT_EQ(sent.size(), 2);
}

// A refusal closes one try and leaves the others open. As long as an earlier one may have
// succeeded, the hint adds a second line that says so.
TEST_F(ChangesTest, ARefusalEndsOnlyItsOwnTry) {
  const QString look = "\n上一次可能已经成功，请先查看结果";
  screen->save("a");
  seconds(15);
  takeHint();
  screen->save("a");
  saves.at(1)(refusal);
  EXPECT_EQ(takeHint(), "余额不足" + look);
  saves.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
  // The success has settled the earlier tries, so the hint about this refusal has no second line.
  screen->save("a");
  saves.at(2)(refusal);
  EXPECT_EQ(takeHint(), "余额不足");

  screen->push("a");
  seconds(15);
  takeHint();
  screen->push("a");
  tap("确定");
  pushes.at(1)(refusal);
  EXPECT_EQ(takeHint(), "余额不足" + look);
  screen->push("a");
  EXPECT_TRUE(isAsked(question));
  // The open push is refused while the question stands. That leaves nothing to stop the
  // repetition, so the confirmation sends it.
  pushes.at(0)(refusal);
  tap("确定");
  pushes.at(2)(refusal);
  seconds(3);
  screen->push("a");
  // Three saves and four pushes. The last push went out without a question, because each one
  // before it had been refused.
  EXPECT_EQ(sent.size(), 7) << "all have been answered";
}

// Two changes have the same contents, as when the merchant types a post a second time.
TEST_F(ChangesTest, WhatWasRefusedIsNotOpenForTheSakeOfAnEarlierOneWithTheSameContent) {
  Changes::instance()
      .define(PUSH, [this](const Wish&, const auto& reply) { pushes.push_back(reply); })
      .to([](const Wish& wish) {
        // All listings get the same contents, so a push of "b" is asked about because of "a",
        // although the ids differ.
        return ChangeTarget{wish.id, "两居室", {"the same"}};
      });
  screen->push("a");
  pushes.at(0)(silence);
  takeHint();
  screen->push("b");
  tap("确定");
  pushes.at(1)(refusal);
  takeHint();
  // The refusal of "b" must not be hidden by the open "a" with equal contents, nor may it settle
  // "a". The question about "c" shows that "a" still counts.
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "a"));
  EXPECT_FALSE(Changes::instance().isOpen(PUSH, "b"));
  screen->push("c");
  EXPECT_TRUE(isAsked(question));
}

TEST_F(ChangesTest, SilenceIsToldOnceWhereverHeIs) {
  const QString unknown = "推送还没有收到回复，请先查看结果，再决定是否重试";
  // First the connection reports the silence at once; then the time limit of the app passes first,
  // and the report comes later. Either way, there is one hint.
  for (const bool isCutOff : {true, false}) {
    screen->push("a");
    if (!isCutOff) seconds(15);
    if (!isCutOff) {
      EXPECT_EQ(takeHint(), unknown);
    }
    pushes.back()(silence);
    EXPECT_EQ(takeHint(), isCutOff ? unknown : "");
    UserSession::instance().end();
    seconds(24 * 3600);  // a day later, the app does not ask about this push any more
  }
  screen->push("a");
  open<Screen>("聊天");
  seconds(15);
  EXPECT_EQ(takeHint(), "“两居室”" + unknown);
  // The hint was already given when the 15 seconds had passed, so the late timeout adds none.
  pushes.back()(silence);
  EXPECT_EQ(takeHint(), "");
}

// Before a push is sent, the app makes a check, which takes too long here. The push must not be sent any more after the
// time limit, after an hour of sleep, or after the merchant has left the screen.
TEST_F(ChangesTest, WhatAddsAndWasNotSentYetGoesWithItsScreenOrHisPatience) {
  isSlow = true;
  screen->push("a");
  seconds(15);
  EXPECT_EQ(takeHint(), "推送没有发出");
  EXPECT_FALSE(screen->busy());
  screen->push("a");
  Clock::instance().setManualTime(Clock::instance().now() + 3'600'000);  // the phone sleeps: no timer runs
  // Loops over a copy, since a check that passes may lead to code that adds to `checks`. The first
  // of them belongs to the push already given up; neither may send anything.
  for (const auto& check : std::vector(checks)) check(Nothing());
  EXPECT_EQ(takeHint(), "推送没有发出");
  screen->push("a");
  // Closing the screen gives the push up at once, while its check is still running. A check that
  // passes later must not revive it.
  goBack();
  EXPECT_EQ(takeHint(), "“两居室”推送没有发出") << "at that moment";
  checks.back()(Nothing());
  EXPECT_THAT(sent, IsEmpty());
  // What was certainly not sent leaves no mark, so the next login does not speak of it.
  seconds(10);
  UserSession::instance().end();
  logInAnew();
  EXPECT_EQ(takeHint(), "") << "he knows";
}

TEST_F(ChangesTest, WhatWaitsToBeSentGoesOutUnderAnotherScreenAndAfterTheNextWish) {
  isSlow = true;
  for (const char* id : {"a", "b"}) {
    screen->push(id);
    // Here, the screen is covered and not closed. It still exists, so the push goes out when its
    // check passes.
    open<Screen>("聊天");
    checks.back()(Nothing());
    goBack();
    EXPECT_FALSE(screen->busy()) << "he can go on";
  }
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push b for 1"));
}

// A save differs from a push: closing its screen does not give it up. A newer save of the same
// form does, since the older one would otherwise overwrite it or be sent for nothing.
TEST_F(ChangesTest, ASavedFormGoesOutThoughHeHasLeftUnlessANewerOneReplacesIt) {
  Changes::instance()
      .define(SAVE,
              [this](const Draft& draft, const auto& reply) {
                sent << "save " + draft.text;
                reply(Nothing());
              })
      .to([](const Draft& draft) {
        return ChangeTarget{draft.id, "捷达"};
      })
      .repeatable()
      .after([this](const Draft&, const Reply<Nothing>& ready) { checks.push_back(ready); });
  screen->save("a");
  goBack();
  checks.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "“捷达”保存成功");

  open<Listings>()->save("price");
  goBack();
  open<Listings>()->save("mileage");
  EXPECT_EQ(takeHint(), "“捷达”保存没有发出");
  // checks.at(0) belongs to "a" and checks.at(1) to "price", which has been replaced. This one
  // belongs to "mileage".
  checks.at(2)(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
  EXPECT_THAT(sent, ElementsAre("save a", "save mileage"));
}

// The balance arrives while the merchant waits, or when another screen is open.
TEST_F(ChangesTest, ThePageWhereHePaysOpensOnlyWhileHeWaits) {
  std::vector<Reply<std::function<void()>>> balances;
  int opened = 0;
  Changes::instance()
      .define(PIN,
              [this](const QString& id, const auto& reply) {
                sent << "pin " + id;
                pins.push_back(reply);
              })
      .to([](const QString& id) { return ChangeTarget{.id = id, .name = "两居室", .price = Money::fromFen(3050)}; })
      .payingFirst([&](auto&, const auto& found) { balances.push_back(found); });
  const std::function<void()> page = [&] { ++opened; };
  screen->ask(PIN, "a");
  // The screen still waits, so the page opens. The change itself is not sent yet, and the screen
  // is free again.
  balances.back()(page);
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(takeHint(), "");
  EXPECT_FALSE(screen->busy());

  // With another screen on top, the page must not open over it, and a hint says that nothing was
  // sent. If nothing is due, the pin simply goes out; it is the one entry in `sent`.
  for (const auto& due : {page, std::function<void()>()}) {
    screen->ask(PIN, "a");
    open<Screen>("聊天");
    balances.back()(due);
    EXPECT_EQ(takeHint(), due ? "“两居室”置顶没有发出" : "");
    goBack();
  }
  EXPECT_THAT(sent, ElementsAre("pin a"));

  // The question about a repetition names the price, and comes before the payment. After the payment, the merchant is
  // not asked again.
  pins.at(0)(silence);
  takeHint();
  screen->ask(PIN, "a");
  EXPECT_TRUE(isAsked("“两居室”" + now() + "的置顶没有收到回复，可能已经成功。确定仍要置顶（共30.5元）吗？"));
  tap("确定");
  balances.back()(page);
  Changes::instance().make(PIN, QString("a"));  // as OpenOrders does after the payment
  EXPECT_EQ(opened, 2);
  EXPECT_EQ(sent.size(), 2);
}

TEST_F(ChangesTest, WhatHeHasPaidForGoesOnAfterTheNextLogin) {
  isSlow = true;
  for (const bool isWatched : {false, true}) {
    // make() goes past the screen and its questions, as for a change that is already paid for. It
    // belongs to no screen, so nobody's patience limits it.
    Changes::instance().make(PUSH, Wish{"a"});
    if (isWatched) screen->push("a");
    checks.back()(Failure{ResultCode::FAIL_OFFLINE});
    EXPECT_FALSE(screen->busy());
    // The screen that waits for the same push is told of the lost connection. Without it, the hint
    // names the listing and promises to go on after the next login.
    EXPECT_EQ(takeHint(), isWatched ? "您已掉线，正在重新连接，请稍后再试" : "“两居室”推送还没有发出，下次登录后继续");
  }
}

TEST_F(ChangesTest, WhatIsPaidForOrWaitsForItsPhotosGoesOutHoweverLate) {
  isSlow = true;
  Changes::instance()
      .define(PIN, [this](const QString& id, const auto&) { sent << "pin " + id; })
      .afterUploading([this](auto&, const auto& ready) { checks.push_back(ready); });
  Changes::instance().make(PUSH, Wish{"a"});
  // The same wish joins the one that is already under way: `sent` has a single "push a for 1". It
  // also takes over its right to go out late, which an ordinary push loses after an hour.
  screen->push("a");
  screen->ask(PIN, "a");
  Clock::instance().setManualTime(Clock::instance().now() + 3'600'000);
  for (const auto& check : std::vector(checks)) check(Nothing());
  EXPECT_THAT(sent, ElementsAre("push a for 1", "pin a"));
  Changes::instance().make(PUSH, Wish{"b"});
  screen->push("b");
  // A push that a closed screen alone had asked for would be given up here. This one was also made
  // without a screen, and so goes on.
  goBack();
  checks.back()(Nothing());
  EXPECT_EQ(sent.back(), "push b for 1");
}

TEST_F(ChangesTest, PhotosHaveAllTheirTimeAndHisPatienceBeginsAtTheSending) {
  const QString unsent = "置顶还没有发出，请稍候";
  Changes::instance()
      .define(PIN, [this](const QString&, const auto& reply) { pins.push_back(reply); })
      .afterUploading([this](auto&, const auto& ready) { checks.push_back(ready); });
  screen->ask(PIN, "a");
  // While the photos are uploading, the hint comes again after each 15 seconds, and the screen
  // stays busy. The change is not given up.
  for (int told = 0; told < 2; ++told) {
    seconds(15);
    EXPECT_EQ(takeHint(), unsent);
    EXPECT_TRUE(screen->busy());
  }
  seconds(10);
  checks.at(0)(Nothing());
  // 20 seconds have passed since the last hint, but only 10 since the change was sent. The limit
  // of 15 seconds counts from the sending, so there is no hint.
  seconds(10);
  EXPECT_EQ(takeHint(), "");
  pins.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "置顶成功");
}

TEST_F(ChangesTest, WhatIsPublishedIsKnownForADay) {
  const auto define = [this](const auto& contents) {
    Changes::instance()
        .define(PUSH,
                [this](const Wish& wish, const auto& reply) {
                  sent << wish.id;
                  reply(wish.days);
                })
        .to([contents](const Wish& wish) {
          return ChangeTarget{wish.id, "两居室", contents(wish)};
        })
        .publishing();
  };
  // The contents are the number of days, so that a test can make two pushes equal in contents but
  // not in id, or the other way round.
  define([](const Wish& wish) { return QStringList{QString::number(wish.days)}; });
  const char* const isOut = "“两居室”已推送，确定再推送一条吗？";
  screen->push("a", 1);
  takeHint();
  EXPECT_FALSE(Changes::instance().isOpen(PUSH, "a"));
  // The app asks the same question before the listing is pushed with other contents (here, for other days), and before
  // another listing is pushed with the same contents.
  for (const auto& [id, days] : {std::pair("a", 2), {"b", 1}}) {
    screen->push(id, days);
    EXPECT_TRUE(isAsked(isOut));
    tap("取消");
  }
  // Neither the id nor the contents match the published push of "a" for 1 day, so this one goes
  // out without a question.
  screen->push("b", 2);
  seconds(10);
  UserSession::instance().end();
  logInAnew();
  EXPECT_EQ(takeHint(), "");
  // The mark of the published push outlasts the session and the screen. This confirmed push is the
  // third one sent.
  open<Listings>()->push("a", 1);
  EXPECT_TRUE(isAsked(isOut));
  tap("确定");
  EXPECT_THAT(sent, ElementsAre("a", "b", "a"));
  // After a day, the mark has expired. The fourth push goes out unasked.
  seconds(24 * 3600);
  open<Listings>()->push("a", 1);
  EXPECT_EQ(sent.size(), 4);
}

// An edit sends only the fields that were changed in its own form. So its success does not mean that an earlier edit
// has succeeded, too.
TEST_F(ChangesTest, TheSuccessOfAnEditSaysNothingOfOneThatHeHasMadeElsewhere) {
  using Form = Edited<QString>;
  constexpr Change<Form> EDIT{"edit", "修改"};
  std::vector<Reply<Nothing>> edits;
  Changes::instance()
      .define(EDIT)
      .to([](const Form&) {
        return ChangeTarget{"car", "捷达"};
      })
      .over<QString>([](const Form&, const auto& now) { now(QString()); },
                     [&](auto&, auto&, const auto& reply) { edits.push_back(reply); })
      .repeatable();
  const auto edit = [&](const char* text) { open<Listings>()->ask(EDIT, Form().saving(text)); };
  for (const bool isToldOfSilence : {false, true}) {
    edit("price");
    if (isToldOfSilence) seconds(15);
    takeHint();
    goBack();
    edit("mileage");
    edits.back()(Nothing());
    EXPECT_EQ(takeHint(), "修改成功");
    // Each round adds two edits, so this is the one of the price. It is still open after the
    // success of the other: its refusal is told, unless the merchant has already been told of the
    // silence.
    edits.at(edits.size() - 2)(refusal);
    EXPECT_EQ(takeHint(), isToldOfSilence ? "" : "“捷达”余额不足");
  }
}

// As long as the hint about the missing answer is open, the screen still waits.
TEST_F(ChangesTest, ALateAnswerTakesThePlaceOfThatWord) {
  const QString unknown = "推送还没有收到回复，请先查看结果，再决定是否重试";
  const auto isWaiting = [&] {
    return TinyAlertView::instance().showing() && TinyAlertView::instance().text() == unknown;
  };
  screen->push("a").orElse([this](const Failure&) { screen->heard << "gone"; });
  // Much longer than the limit of 15 seconds: the hint does not close by itself, and until it is
  // closed, the screen is told neither a success nor a failure.
  seconds(60);
  EXPECT_TRUE(isWaiting());
  EXPECT_THAT(screen->heard, IsEmpty());
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));

  // An answer still reaches the screen if it comes right after the merchant has closed the hint.
  screen->push("a").orElse([this](const Failure&) { screen->heard << "gone"; });
  seconds(15);
  // takeHint() would let frames pass after closing the hint, and the screen would be told of the
  // silence. Here, the answer comes before the next frame.
  TinyAlertView::instance().closeHint();
  pushes.at(1)(9);
  frames(4);
  takeHint();
  EXPECT_THAT(screen->heard, ElementsAre("9 left", "9 left"));

  // If another screen is open when the push succeeds after all, the hint must name the listing. If two changes get no
  // answer in time, the hint about the first one stays open, and a second hint, which closes by itself, reports the
  // other one.
  screen->push("b");
  seconds(15);
  open<Screen>("聊天");
  // This hint was opened while the screen was in front, so it has no name. Closing it ends the
  // waiting, and the later success is told by name.
  EXPECT_EQ(takeHint(), unknown);
  EXPECT_FALSE(TinyAlertView::instance().showing());
  pushes.at(2)(8);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  goBack();
  screen->push("c");
  screen->ask(PIN, "c");
  seconds(15);
  EXPECT_TRUE(isWaiting());
  EXPECT_THAT(PassingHint::instance().texts(), ElementsAre("置顶还没有收到回复，请先查看结果，再决定是否重试"));
  pushes.at(3)(7);
  EXPECT_EQ(takeHint(), "推送成功");

  // Once it is certain that no answer will come, the screen is no longer busy. But the hint about the missing answer
  // stays open, which isWaiting() checks.
  seconds(10);
  screen->push("d");
  seconds(15);
  pushes.at(4)(silence);
  EXPECT_TRUE(isWaiting());
  EXPECT_FALSE(screen->busy());
}

TEST_F(ChangesTest, TheSuccessOfTheFirstTryTakesTheWordsOfTheSecondAway) {
  for (const bool isFirst : {true, false}) {
    screen->ask(PIN, "a", Cover::BUSY, [this] { screen->heard << "pinned"; }).orElse([this](const Failure&) {
      screen->heard << "silence";
    });
    seconds(15);
    // The first hint is closed, which gives "silence". The second stays open, so the second try is
    // still waited for when the answers come.
    if (isFirst) takeHint();
  }
  // The first success settles both tries: it replaces the open hint and ends the waiting with
  // "pinned". The answer to the second try must add neither a hint nor an entry.
  for (const auto& answer : pins) answer(Nothing());
  EXPECT_EQ(takeHint(), "置顶成功");
  EXPECT_EQ(takeHint(), "");
  EXPECT_THAT(screen->heard, ElementsAre("silence", "pinned"));
}

// With Cover::NONE, several changes can be under way on a usable screen. So the hints name the
// listing, although the screen is in front.
TEST_F(ChangesTest, WhereNoCoverSaysWhatHeWaitsForTheWordsNameIt) {
  for (const char* id : {"a", "b"}) screen->ask(PUSH, Wish{id}, Cover::NONE);
  pushes.at(0)(refusal);
  EXPECT_EQ(takeHint(), "“两居室”余额不足");
  seconds(15);
  EXPECT_EQ(takeHint(), "“两居室”推送还没有收到回复，请先查看结果，再决定是否重试");
}

TEST_F(ChangesTest, OnceMoreWhatMayHaveBeenDoneBeginsWithAQuestion) {
  screen->push("a");
  pushes.at(0)(Failure{ResultCode::FAIL_SERVER, {}, 500'001});  // the server has failed halfway
  takeHint();
  // Declining leaves the push open: nothing is sent, and the next attempt is asked about again.
  // The confirmed one is the second entry in `sent`.
  for (const char* answer : {"取消", "确定"}) {
    screen->push("a");
    EXPECT_EQ(sent.size(), 1);
    EXPECT_TRUE(isAsked(question));
    tap(answer);
  }
  EXPECT_EQ(sent.size(), 2);
  EXPECT_TRUE(screen->busy());
  pushes.at(1)(9);
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
  // The success has settled the first try as well, so this push needs no question.
  screen->push("a");
  EXPECT_EQ(sent.size(), 3);
}

TEST_F(ChangesTest, AnotherWishForTheSameThingIsAskedAboutWhileTheEarlierOneIsOpen) {
  screen->push("a", 1);
  // Other days make it another wish, but for the same listing, so it is held back by a question.
  // The push of "b" has nothing open and goes out behind that question.
  screen->push("a", 7);
  screen->push("b", 7);
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push b for 7"));
  EXPECT_TRUE(isAsked(question));
  obstacle = refusal;  // once the merchant has said yes, the check before the push will fail
  tap("确定");
  EXPECT_EQ(takeHint(), "余额不足\n上一次可能已经成功，请先查看结果");
  obstacle.reset();
  screen->push("a", 7);  // the first push has no answer yet
  tap("确定");
  EXPECT_EQ(sent.back(), "push a for 7");
  // Answers the push for 1 day. The push for 7 days, sent later, has no answer yet, and its own
  // mark must keep "a" open, even after the session has ended.
  pushes.at(0)(9);
  UserSession::instance().end();
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "a")) << "the end of one leaves the mark of the next";
}

// Two saves have no answer: the connection is lost during the first one, and the server does not answer the second one
// in time.
TEST_F(ChangesTest, WhatAddsNothingIsSentAgainUnaskedAndTheFirstSuccessCountsForAllTries) {
  for (const bool isCutOff : {true, false}) {
    screen->save("a");
    isCutOff ? saves.back()(silence) : seconds(15);
    EXPECT_EQ(takeHint(), "保存还没有收到回复，请先查看结果，再决定是否重试");
  }
  // SAVE is repeatable(), so the third try goes out without a question although two are open.
  screen->save("a");
  EXPECT_TRUE(screen->busy());
  // The second try succeeds while the third is waited for. That ends the waiting, counts as the
  // one success in `followed`, and leaves the refusal of the third without a hint.
  saves.at(1)(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
  EXPECT_FALSE(screen->busy());
  saves.at(2)(refusal);
  EXPECT_EQ(takeHint(), "");
  EXPECT_EQ(sent.size(), 3);
  EXPECT_THAT(followed, ElementsAre("a"));
  EXPECT_FALSE(Changes::instance().isOpen(SAVE, "form"));
}

TEST_F(ChangesTest, WhatHarmsNobodyIsSentAgainUnaskedAndTakenBackWhenHeLeaves) {
  Changes::instance()
      .define(PIN, [this](const QString& id, const auto&) { sent << "pin " + id; })
      .harmless()
      .after([this](auto&, const auto& ready) { isSlow ? checks.push_back(ready) : ready(Nothing()); });
  for (int tries = 2; tries > 0; --tries) {
    screen->ask(PIN, "a");
    seconds(15);
    takeHint();
  }
  isSlow = true;
  screen->ask(PIN, "a");
  goBack();
  EXPECT_TRUE(takeHint().startsWith("置顶没有发出"));
  // The first two tries passed their checks at once, so the first kept check belongs to the third
  // try. It must not send anything now.
  checks.at(0)(Nothing());
  EXPECT_EQ(sent.size(), 2);
}

TEST_F(ChangesTest, OfTwoThatReplaceEachOtherTheLaterOneCounts) {
  for (const char* text : {"first", "second", "first"}) {
    screen->save(text);
    seconds(15);
    takeHint();
  }
  EXPECT_THAT(sent, ElementsAre("save first", "save second", "save first"));
  saves.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
  // The newest save is answered before the one that it replaced. The late success of "second" must
  // not be followed by anything, since the state at the server is that of the last "first".
  saves.at(2)(Nothing());
  saves.at(1)(Nothing());
  EXPECT_THAT(followed, ElementsAre("first", "first"));

  Changes::instance().make(UNPIN, QString("b"));
  for (const auto& change : {PIN, UNPIN, PIN}) Changes::instance().make(change, QString("a"));
  // pins.at(0) is the unpin of "b", and 1 to 3 are pin, unpin and pin of "a". The last one counts
  // for "a". Of the answers that follow, only that for "b" adds an entry; the older ones for "a"
  // and the repeated one do not.
  pins.at(3)(Nothing());
  for (const auto& answer : std::vector(pins)) answer(Nothing());
  EXPECT_THAT(followed.mid(2), ElementsAre("pin", "unpin"));
}

TEST_F(ChangesTest, WhatMayHaveReplacedTheFirstIsNotSettledByItsSuccess) {
  for (const char* text : {"first", "second"}) {
    screen->save(text);
    seconds(15);
    takeHint();
  }
  saves.at(1)(silence);
  screen->save("first");
  // The second save may have reached the server after the first one and overwritten it. So this
  // success does not prove that "first" is in place now, and the screen must wait for the third
  // save.
  saves.at(0)(Nothing());
  EXPECT_TRUE(screen->busy());
}

TEST_F(ChangesTest, WhatHeHasTakenBackIsSettled) {
  constexpr Change<QString> CANCEL{"cancel_push", "取消推送"};
  // Answers at once and adds nothing to `sent`. Being the opposite of PUSH, its success settles
  // all open pushes of the same listing.
  Changes::instance().define(CANCEL, [](const QString&, const auto& reply) { reply(Nothing()); }).undoing(PUSH);
  for (const bool hasRestarted : {false, true}) {
    screen->push("a");
    pushes.back()(silence);
    takeHint();
    if (hasRestarted) {
      UserSession::instance().end();
    } else {
      screen->push("a");
      tap("确定");
    }
    Changes::instance().make(CANCEL, QString("a"));
    // Goes out without a question, both within the session and after its end. With a question, it
    // would have no reply, and the count below would be too low: three pushes in the first round
    // and two in the second.
    screen->push("a");
    pushes.back()(9);
  }
  EXPECT_EQ(sent.size(), 5);
}

// Each of these failures settles the push, so the next round sends without a question. A
// FAIL_SERVER with 400001 belongs here, whereas one with 500'001 leaves the push open in
// OnceMoreWhatMayHaveBeenDoneBeginsWithAQuestion.
TEST_F(ChangesTest, ARefusalIsAnAnswer) {
  for (const Failure& no : {Failure{ResultCode::FAIL_OTHER_SERVER}, Failure{ResultCode::FAIL_SERVER, {}, 400001},
                            Failure{ResultCode::FAIL_OFFLINE}, Failure{ResultCode::FAIL_RECONNECT}}) {
    screen->push("a");
    pushes.back()(no);
    const bool isUnsent = no.code == ResultCode::FAIL_OFFLINE || no.code == ResultCode::FAIL_RECONNECT;
    EXPECT_THAT(takeHint().toStdString(), testing::HasSubstr(isUnsent ? "正在重新连接" : "推送失败"));
    EXPECT_FALSE(Changes::instance().isOpen(PUSH, "a"));
  }
  EXPECT_THAT(screen->heard, IsEmpty());
}

TEST_F(ChangesTest, ARefusalWithoutWordsIsToldInThoseOfTheChangeAndALongOneFillsNoScreen) {
  // Blank words, or markup without visible text, count as no words. Otherwise, the merchant would
  // see an empty hint.
  for (const char* words : {"", " ", "<p><font color=\"#f00\"> </font><br/></p>"}) {
    screen->push("a");
    pushes.back()(Failure{ResultCode::FAIL_OTHER_SERVER, words});
    EXPECT_EQ(takeHint(), "推送失败") << words;
  }
  screen->push("a");
  open<Screen>("聊天");
  pushes.back()(Failure{ResultCode::FAIL_OTHER_SERVER, QString("不").repeated(10'000)});
  frames(2);
  EXPECT_LT(PassingHint::instance().height(), stage->height() / 2);
}

TEST_F(ChangesTest, WhatCannotBeMarkedIsNotSentUnlessItAddsNothing) {
  // Stays in force until the test ends. A push that cannot be marked could not be asked about
  // later, so it is not sent; a save can be repeated without harm and goes out.
  const FullDisk full;
  screen->push("a");
  EXPECT_EQ(takeHint(), "存储空间不足，推送没有发出");
  screen->save("a");
  EXPECT_THAT(sent, ElementsAre("save a"));
}

TEST_F(ChangesTest, WhatAnotherSessionHasLeftOpenIsNamedOnceAndAskedAbout) {
  screen->push("a");
  UserSession::instance().end();
  // The answer comes after the session has ended. It shows no hint and is not followed by
  // anything, and the push stays open for the next login.
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "");
  EXPECT_THAT(followed, IsEmpty());  // the next merchant's screens are not told of the result
  for (const QString& told : {"“两居室”" + now() + "的推送可能已经成功，请先查看结果", QString()}) {
    logInAnew();
    EXPECT_EQ(takeHint(), told);
    seconds(10);  // time to read it
    UserSession::instance().end();
  }
  goBack();
  // Having named the push once at login does not settle it: a repetition still begins with the
  // question.
  open<Listings>()->push("a");
  EXPECT_TRUE(isAsked(question));
}

TEST_F(ChangesTest, WhatHeSendsWhileHeReadsOfAnEarlierOneIsNamedAtTheNextLogin) {
  screen->push("a");
  UserSession::instance().end();
  logInAnew();
  seconds(1);
  // Sent while the hint about the earlier push is showing. Reading that hint must mark the earlier
  // push alone as told; this one has to be named at the next login.
  screen->push("a", 7);
  tap("确定");
  EXPECT_EQ(sent.size(), 2);
  seconds(10);
  UserSession::instance().end();
  logInAnew();
  EXPECT_TRUE(takeHint().contains("可能已经成功"));
}

TEST_F(ChangesTest, AnAnswerIsSettledOnceHeHasReadIt) {
  // Ends the session after a minute in the background. That minute must not count as time to read
  // the hint.
  const auto endAway = [] {
    ViewNavigator::instance().appIsActivate = false;
    seconds(60);
    UserSession::instance().end();
    ViewNavigator::instance().appIsActivate = true;
  };
  for (const char* id : {"a", "b"}) screen->push(id);
  pushes.at(0)(9);
  seconds(1.5);
  pushes.at(1)(8);
  // The success of "b" has been on the screen for one second, which is too short to count as read.
  // So "b" stays open, while the 2.5 seconds for "c" below are enough.
  seconds(1);
  endAway();
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "b"));

  screen->push("c");
  pushes.at(2)(8);
  seconds(2.5);
  endAway();
  EXPECT_FALSE(Changes::instance().isOpen(PUSH, "c"));
}

TEST_F(ChangesTest, ABatchIsSummedUpOnceAndItsLateOnesAreToldByName) {
  QStringList sums;
  const auto sumUp = [&](const ChangeTally& tally) {
    sums << QString("%1 %2 %3 %4").arg(tally.done).arg(tally.failed).arg(tally.unanswered).arg(tally.refusal);
  };
  // Sends all four at once. The sum comes when each has an answer or the time limit has passed,
  // here as one done, one refused and two unanswered.
  Changes::instance().makeAll(PUSH, QList<Wish>{{"a"}, {"b"}, {"c"}, {"d"}}, sumUp);
  pushes.at(0)(9);
  pushes.at(1)(refusal);
  EXPECT_THAT(sums, IsEmpty());
  seconds(15);
  EXPECT_THAT(sums, ElementsAre("1 1 2 余额不足"));
  EXPECT_EQ(takeHint(), "");
  // The sum is not corrected by late answers. A success is told by name, and a silence that the
  // sum has already counted is not told again.
  pushes.at(2)(8);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  pushes.at(3)(silence);
  EXPECT_EQ(takeHint(), "");
  EXPECT_EQ(sums.size(), 1);
}

TEST_F(ChangesTest, ABatchAsksOnceAboutThoseThatMayHaveBeenDone) {
  for (const char* id : {"a", "b"}) screen->push(id);
  UserSession::instance().end();
  QStringList sums;
  for (const char* answer : {"取消", "确定"}) {
    Changes::instance().makeAll(PUSH, QList<Wish>{{"a"}, {"b"}, {"c"}}, [&](const ChangeTally& tally) {
      sums << QString("%1 %2 %3").arg(tally.done).arg(tally.failed).arg(tally.unanswered);
    });
    // "a" and "b" are held back for one common question, so the last reply is that of "c", which
    // went out at once.
    pushes.back()(5);
    EXPECT_TRUE(isAsked("有2条推送没有收到回复，可能已经成功。确定仍要推送吗？"));
    tap(answer);
  }
  // Those that the merchant declined count neither as done nor as failed. The second batch has no
  // sum yet, since its two confirmed pushes are unanswered.
  EXPECT_THAT(sums, ElementsAre("1 0 0"));
  EXPECT_EQ(sent.size(), 6);
  pushes.at(4)(6);
  pushes.at(5)(refusal);
  EXPECT_THAT(sums, ElementsAre("1 0 0", "2 1 0"));
}

TEST_F(ChangesTest, ABatchGivesTheReasonThatItWasGiven) {
  // The reason goes below the words of the caller, without the spaces around it. A lost connection
  // has words of its own, and a refusal without words adds no line.
  const std::pair<Failure, QString> refusals[] = {
      {{ResultCode::FAIL_OTHER_SERVER, " 余额不足 "}, "1条失败\n余额不足"},
      {{ResultCode::FAIL_OFFLINE}, "1条失败\n您已掉线，正在重新连接，请稍后再试"},
      {{ResultCode::FAIL_OTHER_SERVER}, "1条失败"},
  };
  for (const auto& [given, told] : refusals) {
    Changes::instance().makeAll(PUSH, QList<Wish>{{"a"}}, [](const ChangeTally& tally) { tally.tell("1条失败"); });
    pushes.back()(given);
    EXPECT_EQ(takeHint(), told);
  }
}

TEST_F(ChangesTest, AQuestionThatComesByItselfWaitsForTheOneThatStands) {
  for (const char* id : {"a", "b"}) screen->push(id);
  for (const auto& answer : std::vector(pushes)) answer(silence);
  while (!takeHint().isEmpty()) continue;
  // Both wishes need a question, and the questions have the same text, since the listings share a
  // name. So `sent` has to show which one was answered: the second must wait and not replace the
  // first.
  screen->push("a", 7);
  screen->push("b", 7);
  for (const char* answered : {"push a for 7", "push b for 7"}) {
    EXPECT_TRUE(isAsked(question));
    tap("确定");
    EXPECT_EQ(sent.back(), answered);
    seconds(1);
  }
}

}  // namespace
}  // namespace velmora

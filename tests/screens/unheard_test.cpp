// Tests what happens to taps, hints and the results of changes when
// - a screen closes automatically,
// - a question has to wait until another one is answered, or
// - the app ends.
#include <QtCore/QTemporaryDir>

#include "ScreenTest.h"
#include "model/Settings.h"
#include "model/UserInfo.h"
#include "services/changes/ChangeTry.h"
#include "services/changes/Changes.h"
#include "sql/SQLManager.h"
#include "test_support/FullDisk.h"
#include "ui/alerts/Hints.h"

namespace velmora::unheard {
namespace {

constexpr Change<QString> PUSH{"push", "推送"}, SAVE{"save", "保存"};

struct Listings : Screen {
  Listings() : Screen("房源") {}
  using Screen::ask;
};

class UnheardTest : public ScreenTest {
 protected:
  UnheardTest() {
    UserSession::instance().end();
    Settings::instance().dataFolder = folder_.path();
    sql_.initSQLDB("1001");
    user_.setIsOffline(false);
    const auto send = [this](const QString& id, const auto& reply) {
      sent << id;
      replies.push_back(reply);
    };
    Changes::instance().define(PUSH, send).to([](const QString& id) { return ChangeTarget{id, id}; });
    Changes::instance()
        .define(SAVE, send)
        .to([](auto&) {
          return ChangeTarget{"form", "捷达"};
        })
        .repeatable()
        .after([this](auto&, const Reply<Nothing>& ready) { checks.push_back(ready); });
  }
  ~UnheardTest() override {
    UserSession::instance().end();
    user_.setIsOffline(true);
  }

  // Pushes these listings. The server does not answer, and the merchant has read the hints about that.
  void pushInVain(const QStringList& ids) {
    for (const QString& id : ids) screen->ask(PUSH, id);
    for (const auto& reply : std::exchange(replies, {})) reply(Failure{ResultCode::TIMEOUT});
    while (!takeHint().isEmpty()) continue;
  }
  bool isAsked() const {
    frames(2);
    return labelOf("取消", *stage);
  }
  void answer(const QString& button) {
    seconds(0.4);  // a question ignores taps right after it has appeared
    tap(button);
  }
  void logInAnew() {
    seconds(10);
    UserSession::instance().end();
    for (const bool isOffline : {true, false}) user_.setIsOffline(isOffline);
  }

  const std::shared_ptr<Listings> screen = (Clock::instance().setManualTime(1'700'000'040'000), open<Listings>());
  std::vector<Reply<Nothing>> replies, checks;
  QStringList sent;

 private:
  QTemporaryDir folder_;
  SQLManager sql_;
  UserInfo user_;
};

TEST_F(UnheardTest, WhatASecondTryHasFulfilledIsNotDoubtedAfterTheNextLogin) {
  pushInVain({"a"});
  screen->ask(PUSH, "a");
  answer("确定");
  replies.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_FALSE(Changes::instance().isOpen(PUSH, "a"));
  logInAnew();
  EXPECT_EQ(takeHint(), "");
  screen->ask(PUSH, "a");
  EXPECT_FALSE(isAsked());
}

TEST_F(UnheardTest, HisYesIsSentOrHeReadsThatItIsNot) {
  pushInVain({"a"});
  screen->ask(PUSH, "a");
  screen->close();  // as if its listing had been deleted
  seconds(1);
  answer("确定");
  EXPECT_TRUE(sent.size() == 2 || !takeHint().isEmpty());
}

TEST_F(UnheardTest, AQuestionThatWaitsItsTurnGoesWithItsScreen) {
  pushInVain({"a", "b"});
  for (const char* id : {"a", "b"}) screen->ask(PUSH, id);
  answer("取消");
  back();
  seconds(2);
  EXPECT_FALSE(isAsked());
}

// Closes the screens as a tap on a notification does.
TEST_F(UnheardTest, WordsThatStayAreNotLostOnTheWayHome) {
  open<Listings>()->ask(PUSH, "a");
  seconds(15.2);
  ASSERT_TRUE(TinyAlertView::instance().showing());
  ViewNavigator::instance().popToFirstView();
  EXPECT_NE(takeHint(), "");
}

TEST_F(UnheardTest, AnAnswerLeavesTheWordsAboutAnotherAlone) {
  for (const char* id : {"a", "b"}) {
    takeHint();
    Changes::instance().make(PUSH, QString(id), makeChangeWatch([](auto&) {}));
    seconds(15.2);
  }
  ASSERT_TRUE(TinyAlertView::instance().showing());
  replies.at(0)(Nothing());
  EXPECT_TRUE(TinyAlertView::instance().showing());
}

TEST_F(UnheardTest, AClockThatWasAMonthAheadMakesNoDoubtLastThatLong) {
  const qint64 now = Clock::instance().now();
  Clock::instance().setManualTime(now + 30 * 24 * 3'600'000LL);
  pushInVain({"a"});
  Clock::instance().setManualTime(now);
  seconds(25 * 3600);
  screen->ask(PUSH, "a");
  EXPECT_FALSE(isAsked());
}

// The merchant is back from the pay page, and does not look at the phone for a minute.
TEST_F(UnheardTest, WhoHasPaidReadsOfSilenceHoweverLateHeLooks) {
  Changes::instance().make(PUSH, QString("a"));
  seconds(16);
  ASSERT_TRUE(TinyAlertView::instance().showing());
  replies.at(0)(Failure{ResultCode::TIMEOUT});
  seconds(60);
  EXPECT_TRUE(takeHint().contains("还没有收到回复"));
}

TEST_F(UnheardTest, WhatABatchWasRefusedIsNamedIfTheAppEndsBeforeItIsSummedUp) {
  Changes::instance().makeAll(PUSH, QStringList{"a", "b"}, [](auto&) {});
  replies.at(0)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  logInAnew();
  EXPECT_TRUE(takeHint().contains("有2条推送可能已经成功"));
}

// An earlier run of the app has stored an unfinished change with a high number. New changes must get higher numbers:
// the app asks before it repeats an unfinished change only if that has a lower number than the new one.
TEST_F(UnheardTest, NumbersGoOnAfterARestart) {
  const qint64 now = Clock::instance().now();
  ASSERT_TRUE((ChangeTry{1'000'000, "推送", "a", {"push/a"}, ChangeTry::SENT, now}.store()));
  logInAnew();
  screen->ask(PUSH, "a");
  EXPECT_TRUE(isAsked());
}

}  // namespace
}  // namespace velmora::unheard

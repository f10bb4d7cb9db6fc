#include <QtCore/QTemporaryDir>

#include "ScreenTest.h"
#include "model/Settings.h"
#include "model/UserInfo.h"
#include "services/changes/Changes.h"
#include "sql/SQLManager.h"
#include "test_support/FullDisk.h"
#include "ui/alerts/PassingHint.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Draft {
  QString id, text;
  bool operator==(const Draft&) const = default;
};
struct Wish {
  QString id;
  int days = 1;
  bool operator==(const Wish&) const = default;
};
constexpr Change<Wish, int> PUSH{"push", "推送"};           // nothing shows whether it was done
constexpr Change<QString> DELETE{"delete", "删除"};         // a state shows it
constexpr Change<QString, int> REFRESH{"refresh", "刷新"};  // a count does, beside the earlier one
constexpr Change<Draft> SAVE{"save", "保存"};               // does no harm twice

struct Listings : Screen {
  Listings() : Screen("房源") {}
  using Screen::ask;
  Errand& push(const QString& id, int days = 1) {
    return ask(PUSH, Wish{id, days}, Cover::BUSY, [this](int left) { heard << QString("%1 left").arg(left); });
  }
  Errand& remove(const QString& id) {
    return ask(DELETE, id, Cover::BUSY, [this] { heard << "deleted"; });
  }
  Errand& refresh(const QString& id) {
    return ask(REFRESH, id, Cover::BUSY, [this](int count) { heard << QString("refreshed %1").arg(count); });
  }
  Errand& save(const QString& text) { return ask(SAVE, Draft{"form", text}); }
  QStringList heard;
};

// A server that keeps its answers back.
class ChangesTest : public ScreenTest {
 protected:
  ChangesTest() {
    UserSession::instance().end();
    Settings::instance().dataFolder = folder_.path();
    sql_.initSQLDB("1001");
    user.setIsOffline(false);
    Changes& changes = Changes::instance();
    changes
        .define(PUSH,
                [this](const Wish& wish, const auto& reply) {
                  sent << QString("push %1 for %2").arg(wish.id).arg(wish.days);
                  pushes.push_back(reply);
                })
        .to([](const Wish& wish) {
          return Thing{wish.id, "两居室"};
        })
        .then([this](const Wish& wish, int) { followed << wish.id; });
    changes
        .define(DELETE,
                [this](const QString& id, const auto& reply) {
                  sent << "delete " + id;
                  deletes.push_back(reply);
                })
        .provedBy([this](const QString&, const Reply<std::optional<Nothing>>& reply) {
          if (isCut) return reply(Failure{ResultCode::FAIL_NETWORK});
          reply(isGone ? std::optional(Nothing()) : std::nullopt);
        });
    changes
        .define(REFRESH,
                [this](const QString& id, const auto& reply) {
                  sent << "refresh " + id;
                  refreshes.push_back(reply);
                })
        .provedBy<int>(
            [this](const QString&, const Reply<int>& reply) {
              if (isSlow) return readings.push_back(reply);
              isCut ? reply(Failure{ResultCode::FAIL_NETWORK}) : reply(count);
            },
            [](const QString&, int before, int after) { return after > before ? std::optional(after) : std::nullopt; });
    changes
        .define(SAVE,
                [this](const Draft& draft, const auto& reply) {
                  sent << "save " + draft.text;
                  saves.push_back(reply);
                })
        .to([](const Draft& draft) { return Thing{draft.id}; })
        .repeatable();
  }
  ~ChangesTest() override {
    UserSession::instance().end();
    user.setIsOffline(true);
  }

  // The question has come by itself, and he reads it first.
  void tap(const QString& answer) {
    seconds(0.4);
    ScreenTest::tap(answer);
  }
  bool isAsked(const QString& question) const {
    frames(2);
    return labelOf(question, *stage);
  }

  const std::shared_ptr<Listings> screen = open<Listings>();
  // As the questions name it.
  static QString now() { return TimeShift::ShowTime(Clock::instance().now()); }

  UserInfo user;
  std::vector<Reply<int>> pushes, refreshes, readings;
  std::vector<Reply<Nothing>> deletes, saves;
  QStringList sent, followed;
  bool isGone = false, isCut = false, isSlow = false;
  int count = 3;
  const Failure silence{ResultCode::TIMEOUT};

 private:
  QTemporaryDir folder_;
  SQLManager sql_;
  const Subscription told_ = Framework::listen(
      PUSH, [this](const Wish& wish, int left) { followed << QString("%1 on the bus: %2").arg(wish.id).arg(left); });
};

TEST_F(ChangesTest, IsSentOnceAndItsEndIsToldOnceWhereverTheMerchantIs) {
  screen->push("a");
  screen->push("a");
  EXPECT_TRUE(screen->busy());
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_FALSE(screen->busy());

  screen->push("b");
  open<Screen>("聊天");
  pushes.at(1)(8);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
  goBack();
  EXPECT_EQ(takeHint(), "");
  EXPECT_THAT(screen->heard, ElementsAre("9 left", "8 left"));

  screen->push("c");
  screen->setVisible(false);  // as a tab that he does not look at
  pushes.at(2)(7);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  screen->setVisible(true);

  screen->push("d");
  goBack();
  pushes.at(3)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  EXPECT_EQ(takeHint(), "“两居室”余额不足");
  EXPECT_THAT(followed, ElementsAre("a", "a on the bus: 9", "b", "b on the bus: 8", "c", "c on the bus: 7"));
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push b for 1", "push c for 1", "push d for 1"));
}

TEST_F(ChangesTest, AScreenThatClosesAtWhatFollowsStillTellsItsOwnEnd) {
  Changes::instance()
      .define(DELETE, [this](const QString&, const auto& reply) { deletes.push_back(reply); })
      .to([](const QString& id) {
        return Thing{id, "两居室"};
      })
      .then([this](const QString&, Nothing) { screen->close(); });
  screen->remove("a");
  deletes.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "删除成功");
}

TEST_F(ChangesTest, OfTwoThatEndAtTheSameMomentHeReadsBoth) {
  screen->push("a");
  screen->refresh("b");
  pushes.at(0)(9);
  refreshes.at(0)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_THAT(PassingHint::instance().texts(), ElementsAre("余额不足"));

  screen->push("a");
  screen->refresh("b");
  pushes.at(1)(8);
  seconds(2);
  refreshes.at(1)(5);
  EXPECT_EQ(takeHint(), "刷新成功");
}

TEST_F(ChangesTest, AnAnswerAfterHisPatienceCountsLikeAnyOther) {
  screen->push("a");
  seconds(15);
  EXPECT_EQ(takeHint(), "推送还没有收到回复，请先查看结果，再决定是否重试");
  EXPECT_FALSE(screen->busy());
  screen->push("a");  // joins the first
  EXPECT_TRUE(screen->busy());
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "推送成功");
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
  EXPECT_EQ(sent.size(), 1);
}

TEST_F(ChangesTest, ThatNoAnswerHasComeIsToldOnceForEachTap) {
  for (const bool isTappedAgain : {false, true}) {
    const QString id = isTappedAgain ? "b" : "a";
    screen->push(id);
    seconds(15);
    EXPECT_EQ(takeHint(), "推送还没有收到回复，请先查看结果，再决定是否重试");
    if (isTappedAgain) screen->push(id);
    pushes.back()(silence);
    EXPECT_EQ(takeHint(), isTappedAgain ? "推送还没有收到回复，请先查看结果，再决定是否重试" : "");
    EXPECT_FALSE(screen->busy());
  }
}

TEST_F(ChangesTest, AnotherWishForTheSameThingIsAskedAboutWhileTheEarlierOneIsOpen) {
  screen->push("a", 1);
  screen->push("a", 7);
  screen->push("b", 7);
  EXPECT_THAT(sent, ElementsAre("push a for 1", "push b for 7"));
  const QString about = "“两居室”" + now() + "的推送";
  EXPECT_TRUE(isAsked(about + "没有收到回复，可能已经成功。确定再次推送吗？"));
  pushes.at(0)(9);
  EXPECT_TRUE(isAsked(about + "已经成功。确定再次推送吗？"));
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
  tap("确定");
  EXPECT_EQ(sent.back(), "push a for 7");
  pushes.at(2)(8);
  EXPECT_EQ(takeHint(), "推送成功");
}

TEST_F(ChangesTest, AQuestionAboutWhatStaysUnansweredDoesNotSayThatItFailed) {
  screen->push("a", 1);
  screen->push("a", 7);
  pushes.at(0)(silence);
  EXPECT_TRUE(isAsked("“两居室”" + now() + "的推送没有收到回复，可能已经成功。确定再次推送吗？"));
  EXPECT_EQ(takeHint(), "");
}

TEST_F(ChangesTest, WhatWasNotSentYetGoesWithItsScreen) {
  isSlow = true;
  screen->refresh("a");
  goBack();
  readings.at(0)(3);
  EXPECT_EQ(takeHint(), "刷新没有发出");
  EXPECT_THAT(sent, IsEmpty());
}

// He has put the phone away, and what it depends on comes an hour later.
TEST_F(ChangesTest, WhatWasNotSentYetEndsWithHisPatience) {
  isSlow = true;
  screen->refresh("a");
  seconds(15);
  EXPECT_EQ(takeHint(), "刷新没有发出");
  EXPECT_FALSE(screen->busy());
  screen->refresh("a");
  Clock::instance().stepByHand(Clock::instance().now() + 3'600'000);  // asleep: no timer runs
  for (const auto& reading : std::vector(readings)) reading(3);
  EXPECT_EQ(takeHint(), "刷新没有发出");
  EXPECT_THAT(sent, IsEmpty());
}

TEST_F(ChangesTest, WhatGoesOnAfterTheNextLoginLeavesNoScreenWaiting) {
  isSlow = true;
  for (const bool isWatched : {false, true}) {
    Changes::instance().make(REFRESH, "a");
    if (isWatched) screen->refresh("a");
    readings.back()(Failure{ResultCode::FAIL_OFFLINE});
    EXPECT_FALSE(screen->busy());
    EXPECT_EQ(!takeHint().isEmpty(), isWatched);
  }
}

TEST_F(ChangesTest, WhatIsSavedAgainGoesInItsOrder) {
  screen->save("first");
  screen->save("second");
  screen->save("third");
  EXPECT_THAT(sent, ElementsAre("save first"));
  saves.at(0)(Nothing());
  EXPECT_THAT(sent, ElementsAre("save first", "save third"));
}

TEST_F(ChangesTest, WhoGoesBackToWhatHeWantedFirstGetsThat) {
  for (const char* text : {"first", "second", "first"}) {
    screen->save(text);
    seconds(15);
    takeHint();
  }
  EXPECT_THAT(sent, ElementsAre("save first", "save second", "save first"));
  for (const auto& answer : std::vector(saves)) answer(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
}

TEST_F(ChangesTest, NothingIsAskedAboutWhatHeHasGivenUp) {
  screen->refresh("a");
  refreshes.at(0)(silence);
  EXPECT_EQ(takeHint(), "刷新失败");
  isSlow = true;
  screen->refresh("a");
  goBack();
  for (int i = 0; i < 2; ++i) readings.at(size_t(i))(4);
  EXPECT_FALSE(isAsked(now() + "的刷新已经成功。确定再次刷新吗？"));
  EXPECT_EQ(takeHint(), "刷新没有发出\n刷新成功");
  EXPECT_EQ(sent.size(), 1);
}

TEST_F(ChangesTest, ALineThatBreaksEndsWhatWentOutOnItAndTheNextLoginTellsTheTruth) {
  screen->refresh("a");
  screen->refresh("b");
  user.setIsOffline(true);
  isCut = true;
  refreshes.at(0)(silence);
  refreshes.at(1)(silence);
  EXPECT_EQ(takeHint(), "");
  isCut = false, count = 4;
  user.setIsOffline(false);
  seconds(0.1);
  EXPECT_EQ(takeHint(), "刷新成功");
  seconds(3 * 3600);  // the count has moved since, and says nothing of this wish
  count = 5;
  screen->refresh("a");
  EXPECT_EQ(sent.size(), 3);
  refreshes.at(2)(6);
  EXPECT_EQ(takeHint(), "刷新成功");
}

TEST_F(ChangesTest, NothingIsToldHoursAfterHeWasSentToLookForHimself) {
  isCut = true;
  screen->remove("a");
  deletes.at(0)(silence);
  EXPECT_EQ(takeHint(), "删除还没有收到回复，请先查看结果，再决定是否重试");
  isCut = false;
  seconds(3 * 3600);
  user.setIsOffline(true);
  user.setIsOffline(false);
  seconds(0.1);
  EXPECT_EQ(takeHint(), "");
}

TEST_F(ChangesTest, WhatHeWasSentToLookForIsNotToldAsFailedOnceMore) {
  screen->refresh("a");
  isCut = true;
  refreshes.at(0)(silence);
  EXPECT_EQ(takeHint(), "刷新还没有收到回复，请先查看结果，再决定是否重试");
  isCut = false;
  user.setIsOffline(true);
  user.setIsOffline(false);
  seconds(0.1);
  EXPECT_EQ(takeHint(), "");
  screen->refresh("a");
  EXPECT_EQ(sent.size(), 2);
}

TEST_F(ChangesTest, WhatBecameOfABatchBehindABrokenLineIsToldTogether) {
  QStringList sums;
  Changes::instance().makeAll(REFRESH, QList<QString>{"a", "b", "c"}, [&](const ChangeTally& tally) {
    sums << QString("%1 %2 %3").arg(tally.done).arg(tally.failed).arg(tally.unanswered);
  });
  isCut = true;
  for (const auto& answer : std::vector(refreshes)) answer(silence);
  EXPECT_THAT(sums, ElementsAre("0 0 3"));
  isCut = false, count = 4;
  user.setIsOffline(true);
  user.setIsOffline(false);
  seconds(1.1);
  EXPECT_EQ(takeHint(), "3条刷新成功");
}

TEST_F(ChangesTest, WhatTheServerHasCertainlyNotBegunIsToldAsThat) {
  for (const int code : {ResultCode::FAIL_OFFLINE, ResultCode::FAIL_RECONNECT}) {
    screen->push("a");
    pushes.back()(Failure{code});
    EXPECT_THAT(takeHint().toStdString(), testing::HasSubstr("正在重新连接"));
  }
  EXPECT_EQ(sent.size(), 2);
}

TEST_F(ChangesTest, ALateEndLeavesTheScreenAsItIsOnceHeHasGoneOn) {
  screen->push("a");
  seconds(15);
  takeHint();
  stage->tap({360, 900});
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  EXPECT_THAT(screen->heard, IsEmpty());
}

TEST_F(ChangesTest, ASuccessIsSettledOnceHeHasReadIt) {
  const QString question = "“两居室”" + now() + "的推送已经成功。确定再次推送吗？";
  screen->push("a", 1);
  open<Screen>("聊天");
  pushes.at(0)(9);
  goBack();
  screen->push("a", 7);  // at the same moment
  EXPECT_TRUE(isAsked(question));
  tap("确定");
  pushes.at(1)(8);
  screen->push("a", 30);  // he reads that one where he has asked
  EXPECT_EQ(sent.size(), 3);
  open<Screen>("聊天");
  pushes.at(2)(7);
  goBack();
  seconds(10);
  screen->push("a", 1);
  EXPECT_EQ(sent.size(), 4);
}

TEST_F(ChangesTest, AWishThatHeHadBegunBeforeTheEndCameIsAskedAbout) {
  constexpr Change<Wish> TOP{"top", "置顶"};
  std::vector<Reply<Nothing>> checks, answers;
  Changes::instance()
      .define(TOP, [&](const Wish&, const auto& reply) { answers.push_back(reply); })
      .to([](const Wish& wish) { return Thing{wish.id}; })
      .after([&](auto&, const Reply<Nothing>& ready) { checks.push_back(ready); });
  screen->ask(TOP, Wish{"a", 1});
  checks.at(0)(Nothing());
  screen->ask(TOP, Wish{"a", 7});
  answers.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "置顶成功");
  seconds(10);
  checks.at(1)(Nothing());
  EXPECT_TRUE(isAsked(now() + "的置顶已经成功。确定再次置顶吗？"));
  EXPECT_EQ(answers.size(), 1u);
}

TEST_F(ChangesTest, WhatHeHasTakenBackIsSettled) {
  constexpr Change<QString> CANCEL{"cancel_push", "取消推送"};
  Changes::instance().define(CANCEL, [](const QString&, const auto& reply) { reply(Nothing()); }).undoing(PUSH);
  for (const bool hasRestarted : {false, true}) {
    screen->push("a");
    pushes.back()(silence);
    if (hasRestarted) UserSession::instance().end();
    Changes::instance().make(CANCEL, QString("a"));
    screen->push("a");
    pushes.back()(9);
  }
  EXPECT_EQ(sent.size(), 4);
}

TEST_F(ChangesTest, WhatEndedWhileTheAppWasAwayIsNamedAfterARestart) {
  const QString left = "“两居室”" + now() + "的推送可能已经成功，请先查看结果";
  screen->push("a");
  ViewNavigator::instance().appIsActivate = false;
  pushes.at(0)(9);
  seconds(60);
  UserSession::instance().end();
  ViewNavigator::instance().appIsActivate = true;
  for (const QString& told : {left, QString()}) {
    user.setIsOffline(true);
    user.setIsOffline(false);
    EXPECT_EQ(takeHint(), told);
    seconds(10);  // he reads it
    UserSession::instance().end();
  }
  screen->push("a", 7);
  EXPECT_EQ(sent.size(), 1);

  // What he has read before he left is settled.
  screen->push("b");
  pushes.at(1)(8);
  seconds(2.5);
  ViewNavigator::instance().appIsActivate = false;
  UserSession::instance().end();
  ViewNavigator::instance().appIsActivate = true;
  EXPECT_FALSE(Changes::instance().isOpen(PUSH, "b"));
}

TEST_F(ChangesTest, WhatHeHasHadTheTimeToReadSaysNothingOfWhatIsToldLater) {
  for (const char* id : {"a", "b"}) screen->push(id);
  pushes.at(0)(9);
  seconds(1.5);
  pushes.at(1)(8);
  seconds(1);
  ViewNavigator::instance().appIsActivate = false;
  UserSession::instance().end();
  ViewNavigator::instance().appIsActivate = true;
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "b"));
}

TEST_F(ChangesTest, ARefusalWithoutWordsIsToldInThoseOfTheChangeAndALongOneFillsNoScreen) {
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

TEST_F(ChangesTest, ALineThatChangesTwiceTellsOneEnd) {
  screen->refresh("a");
  isSlow = true;
  user.setIsOffline(true);
  refreshes.at(0)(silence);
  for (int i = 0; i < 2; ++i) {
    user.setIsOffline(false);
    seconds(0.1);
    user.setIsOffline(true);
  }
  ASSERT_GT(readings.size(), 1);
  for (const auto& reading : std::vector(readings)) reading(3);
  EXPECT_EQ(takeHint(), "刷新失败");
}

TEST_F(ChangesTest, WhatCannotBeMarkedIsNotSent) {
  const FullDisk full;
  screen->push("a");
  EXPECT_EQ(takeHint(), "存储空间不足，推送没有发出");
  EXPECT_THAT(sent, IsEmpty());
}

TEST_F(ChangesTest, AfterSilenceTheTruthCounts) {
  isGone = true;
  screen->remove("a");
  deletes.at(0)(silence);
  EXPECT_EQ(takeHint(), "删除成功");
  count = 4;  // by somebody else, before
  screen->refresh("a");
  count = 5;
  refreshes.at(0)(Failure{ResultCode::FAIL_NETWORK});
  EXPECT_EQ(takeHint(), "刷新成功");
  EXPECT_THAT(screen->heard, ElementsAre("deleted", "refreshed 5"));

  screen->refresh("a");
  refreshes.at(1)(silence);
  EXPECT_EQ(takeHint(), "刷新失败");
  count = 6;  // the server was slow
  screen->refresh("a");
  EXPECT_TRUE(isAsked(now() + "的刷新已经成功。确定再次刷新吗？"));
  EXPECT_EQ(sent.size(), 3);
}

TEST_F(ChangesTest, WhatCannotBeReadIsAskedOfHim) {
  screen->push("a");
  pushes.at(0)(silence);
  EXPECT_EQ(takeHint(), "推送还没有收到回复，请先查看结果，再决定是否重试");
  for (const char* answer : {"取消", "确定"}) {
    screen->push("a");
    EXPECT_EQ(sent.size(), 1);
    EXPECT_TRUE(isAsked("“两居室”" + now() + "的推送没有收到回复，可能已经成功。确定再次推送吗？"));
    tap(answer);
    seconds(0.1);
  }
  EXPECT_EQ(sent.size(), 2);
  EXPECT_TRUE(screen->busy());
  pushes.at(1)(9);
  EXPECT_THAT(screen->heard, ElementsAre("9 left"));
  screen->push("a");
  EXPECT_EQ(sent.size(), 3);
}

TEST_F(ChangesTest, WhatCannotBeReadBeforeIsNoReasonToRefuse) {
  isCut = true;
  screen->refresh("a");
  EXPECT_THAT(sent, ElementsAre("refresh a"));
  isCut = false;
  refreshes.at(0)(silence);
  takeHint();
  screen->refresh("a");
  EXPECT_TRUE(isAsked(now() + "的刷新没有收到回复，可能已经成功。确定再次刷新吗？"));
}

TEST_F(ChangesTest, WhatDoesNoHarmTwiceIsRepeatedUnasked) {
  screen->save("a");
  saves.at(0)(silence);
  EXPECT_EQ(takeHint(), "保存还没有收到回复，请先查看结果，再决定是否重试");
  EXPECT_FALSE(Changes::instance().isOpen(SAVE, "form"));
  screen->save("a");
  saves.at(1)(Nothing());
  EXPECT_EQ(takeHint(), "保存成功");
}

TEST_F(ChangesTest, WhatWasNotSentAtTheLogOutHidesNoEarlierOneThatIsOpen) {
  screen->refresh("a");
  isCut = true;
  refreshes.at(0)(silence);
  isSlow = true;
  screen->refresh("a");
  ASSERT_EQ(readings.size(), 1u) << "it waits";
  UserSession::instance().end();
  EXPECT_TRUE(Changes::instance().isOpen(REFRESH, "a"));
}

TEST_F(ChangesTest, AMarkOutlastsTheLogOut) {
  screen->push("a");
  screen->remove("a");
  UserSession::instance().end();
  pushes.at(0)(9);
  EXPECT_EQ(takeHint(), "");
  EXPECT_THAT(followed, IsEmpty());  // nor do the next merchant's screens hear of it
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "a"));
  goBack();
  const auto later = open<Listings>();
  later->push("a");
  EXPECT_TRUE(isAsked("“两居室”" + now() + "的推送没有收到回复，可能已经成功。确定再次推送吗？"));
  tap("取消");
  isCut = true;
  later->remove("a");
  EXPECT_TRUE(isAsked(now() + "的删除没有收到回复，可能已经成功。确定再次删除吗？"));
  tap("取消");
  isCut = false, isGone = true;
  later->remove("a");
  EXPECT_EQ(takeHint(), "删除成功");
  EXPECT_EQ(sent.size(), 2);
  EXPECT_FALSE(Changes::instance().isOpen(DELETE, "a"));
}

TEST_F(ChangesTest, TheEndOfOneLeavesTheMarkOfTheNext) {
  screen->push("a", 1);
  seconds(16);
  screen->push("a", 7);
  isAsked("");
  tap("确定");
  ASSERT_EQ(sent.size(), 2);
  pushes.at(0)(9);
  UserSession::instance().end();
  EXPECT_TRUE(Changes::instance().isOpen(PUSH, "a"));
}

TEST_F(ChangesTest, ABatchIsSummedUpOnceAndItsLateOnesAreToldTogether) {
  QStringList sums;
  const auto sumUp = [&](const ChangeTally& tally) {
    sums << QString("%1 %2 %3 %4").arg(tally.done).arg(tally.failed).arg(tally.unanswered).arg(tally.refusal);
  };
  Changes::instance().makeAll(PUSH, QList<Wish>{{"a"}, {"b"}, {"c"}, {"d"}, {"e"}, {"f"}}, sumUp);
  pushes.at(0)(9);
  pushes.at(1)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  EXPECT_THAT(sums, IsEmpty());
  seconds(15);
  EXPECT_THAT(sums, ElementsAre("1 1 4 余额不足"));
  EXPECT_EQ(takeHint(), "");
  pushes.at(2)(8);
  seconds(1);
  EXPECT_EQ(takeHint(), "“两居室”推送成功");
  pushes.at(3)(7);
  pushes.at(4)(6);
  pushes.at(5)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  seconds(1);
  EXPECT_EQ(takeHint(), "2条推送成功\n1条推送失败\n余额不足");
  EXPECT_EQ(sums.size(), 1);
}

TEST_F(ChangesTest, ABatchAsksOnceAboutThoseThatMayHaveBeenDone) {
  for (const char* id : {"a", "b"}) screen->refresh(id);
  UserSession::instance().end();
  QStringList sums;
  const auto refresh = [&](const QList<QString>& ids) {
    Changes::instance().makeAll(REFRESH, ids, [&](const ChangeTally& tally) {
      sums << QString("%1 %2 %3").arg(tally.done).arg(tally.failed).arg(tally.unanswered);
    });
  };
  for (const char* answer : {"取消", "确定"}) {
    refresh({"a", "b", "c"});
    refreshes.back()(5);
    EXPECT_TRUE(isAsked("有2条刷新没有收到回复，可能已经成功。确定再次刷新吗？"));
    tap(answer);
    seconds(0.1);
  }
  EXPECT_THAT(sums, ElementsAre("1 0 0"));
  EXPECT_EQ(sent.size(), 6);
  refreshes.at(4)(6);
  refreshes.at(5)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  EXPECT_THAT(sums, ElementsAre("1 0 0", "2 1 0"));
}

TEST_F(ChangesTest, ABatchAsksAboutThoseOfWhichHeReadInPassing) {
  for (const char* id : {"a", "b"}) screen->refresh(id);
  open<Screen>("聊天");
  for (const auto& answer : std::vector(refreshes)) answer(8);
  Changes::instance().makeAll(REFRESH, QList<QString>{"a", "b"}, [](auto&) {});
  EXPECT_TRUE(isAsked("有2条刷新已经成功。确定再次刷新吗？"));
}

TEST_F(ChangesTest, ABatchAsksNothingWhereHeDoesSomethingElseByNow) {
  screen->refresh("a");
  isCut = true;
  refreshes.back()(silence);
  takeHint();
  isSlow = true;
  QStringList sums;
  Changes::instance().makeAll(REFRESH, QList<QString>{"a"}, [&](const ChangeTally& tally) { sums << tally.refusal; });
  open<Listings>();
  for (int i = 0; i < 2; ++i) readings.back()(silence);
  EXPECT_THAT(sums, ElementsAre("刷新没有发出"));
  EXPECT_EQ(sent.size(), 1);
}

TEST_F(ChangesTest, ABatchGivesTheReasonThatItWasGiven) {
  const std::pair<Failure, QString> refusals[] = {
      {{ResultCode::FAIL_OTHER_SERVER, " 余额不足 "}, "1条失败\n余额不足"},
      {{ResultCode::FAIL_OFFLINE}, "1条失败\n您已掉线，正在重新连接，请稍后再试"},
      {{ResultCode::FAIL_OTHER_SERVER}, "1条失败"},
  };
  for (const auto& [refusal, told] : refusals) {
    Changes::instance().makeAll(PUSH, QList<Wish>{{"a"}}, [](const ChangeTally& tally) { tally.tell("1条失败"); });
    pushes.back()(refusal);
    EXPECT_EQ(takeHint(), told);
  }
}

TEST_F(ChangesTest, ARefusalNeedsNoProof) {
  for (const Failure& refusal : {Failure{ResultCode::FAIL_OTHER_SERVER}, Failure{ResultCode::FAIL_OFFLINE},
                                 Failure{ResultCode::FAIL_SERVER, {}, 400001}}) {
    screen->push("a");
    pushes.back()(refusal);
    EXPECT_NE(takeHint(), "");
    EXPECT_FALSE(Changes::instance().isOpen(PUSH, "a"));
  }
  EXPECT_THAT(screen->heard, IsEmpty());
}

TEST_F(ChangesTest, OfTwoOppositeWishesTheOneThatStandsIsToldAndShown) {
  constexpr Change<QString> PIN{"pin", "置顶"}, UNPIN{"unpin", "取消置顶"};
  bool isPinned = false, isShown = false;
  std::vector<Reply<Nothing>> answers;
  const auto define = [&](const Change<QString>& change, bool isWanted, const Change<QString>& other) {
    Changes::instance()
        .define(change,
                [&, isWanted](const QString&, const auto& reply) {
                  isPinned = isWanted;
                  answers.push_back(reply);
                })
        .provedBy([&, isWanted](const QString&, const Reply<std::optional<Nothing>>& reply) {
          reply(isPinned == isWanted ? std::optional(Nothing()) : std::nullopt);
        })
        .undoing(other)
        .then([&, isWanted](auto&, auto&) { isShown = isWanted; });
  };
  define(PIN, true, UNPIN);
  define(UNPIN, false, PIN);
  for (const auto& change : {PIN, UNPIN}) Changes::instance().make(change, QString("a"));
  answers.at(1)(Nothing());
  EXPECT_EQ(takeHint(), "取消置顶成功");
  answers.at(0)(Nothing());
  EXPECT_EQ(takeHint(), "");
  EXPECT_FALSE(isShown);
}

TEST_F(ChangesTest, WhatIsStillReadBeforeItIsSavedKnowsThatHeHasReplacedIt) {
  constexpr Change<Wish> EDIT{"edit", "修改"};
  std::vector<ChangeReply<Nothing>> edits;
  Changes::instance()
      .define(EDIT, [&](const Wish&, const auto& reply) { edits.push_back(reply); })
      .to([](const Wish& wish) { return Thing{wish.id}; });
  for (const int days : {1, 7}) Changes::instance().make(EDIT, Wish{"a", days});
  EXPECT_FALSE(edits.at(0).isUnwanted());
  isAsked("");
  tap("确定");
  EXPECT_TRUE(edits.at(0).isUnwanted());
  EXPECT_FALSE(edits.at(1).isUnwanted());
}

TEST_F(ChangesTest, AQuestionAboutWhatHeHasTakenBackSaysHowThatEnded) {
  constexpr Change<QString> CANCEL{"cancel_push", "取消推送"};
  Changes::instance().define(CANCEL, [](const QString&, const auto& reply) { reply(Nothing()); }).undoing(PUSH);
  screen->push("a");
  seconds(15);
  Changes::instance().make(CANCEL, QString("a"));
  screen->push("a");
  const QString about = "“两居室”" + TimeShift::ShowTime(Clock::instance().now() - 15'000) + "的推送";
  EXPECT_TRUE(isAsked(about + "没有收到回复，可能已经成功。确定再次推送吗？"));
  pushes.at(0)(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"});
  EXPECT_TRUE(isAsked(about + "没有成功。确定再次推送吗？"));
}

TEST_F(ChangesTest, ARefusalIsToldUnlessAnotherWishHasReplacedTheWhole) {
  const Failure refusal{ResultCode::FAIL_OTHER_SERVER, "余额不足"};
  screen->push("a", 1);
  screen->push("a", 7);
  isAsked("");
  tap("确定");
  pushes.at(0)(refusal);
  EXPECT_EQ(takeHint(), "");

  constexpr Change<QStringList> PUBLISH{"publish", "发布"};
  std::vector<Reply<Nothing>> answers;
  Changes::instance()
      .define(PUBLISH, [&](const QStringList&, const auto& reply) { answers.push_back(reply); })
      .to([](const QStringList& jobs) {
        return Thing{jobs.join(','), jobs.join("、"), jobs};
      });
  for (const auto& jobs : {QStringList{"店长", "收银"}, {"收银", "厨师"}}) Changes::instance().make(PUBLISH, jobs);
  isAsked("");
  tap("确定");
  ASSERT_EQ(answers.size(), 2u);
  answers.at(0)(refusal);
  EXPECT_EQ(takeHint(), "“店长、收银”余额不足");
}

TEST_F(ChangesTest, WhatSpeaksAgainstAWishIsReadOnceHeHasSaidYes) {
  constexpr Change<QString> TOP{"top", "置顶"};
  std::optional<Failure> obstacle;
  Changes::instance()
      .define(TOP,
              [this](const QString& id, const auto& reply) {
                sent << "top " + id;
                reply(silence);
              })
      .after([&](auto&, const Reply<Nothing>& ready) { obstacle ? ready(*obstacle) : ready(Nothing()); });
  for (int i = 0; i < 2; ++i) Changes::instance().make(TOP, QString("a"));
  takeHint();
  isAsked("");
  obstacle = Failure{ResultCode::FAIL_CLIENT, "已经置顶"};
  tap("确定");
  EXPECT_EQ(takeHint(), "已经置顶");
  EXPECT_EQ(sent.size(), 1);
}

TEST_F(ChangesTest, AQuestionThatComesByItselfWaitsForTheOneThatStands) {
  for (const char* id : {"a", "b"}) screen->push(id);
  for (const auto& answer : std::vector(pushes)) answer(silence);
  while (!takeHint().isEmpty()) continue;
  const QString question = "“两居室”" + now() + "的推送没有收到回复，可能已经成功。确定再次推送吗？";
  screen->push("a", 7);
  Changes::instance().make(PUSH, Wish{"b", 7});  // he has paid for it
  for (const char* answered : {"push a for 7", "push b for 7"}) {
    EXPECT_TRUE(isAsked(question));
    tap("确定");
    EXPECT_EQ(sent.back(), answered);
    seconds(1);
  }
}

}  // namespace
}  // namespace velmora

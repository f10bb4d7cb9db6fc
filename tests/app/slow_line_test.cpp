/*
 * Checks that a merchant can log in, get messages and see contacts when the server's answers are
 * late, lost or failed, or when the connection breaks. A test sets a rule for one kind of answer,
 * or for all with "*", then logs a merchant in and polls the app's state until a time limit. Where
 * a later step needs a good line, mend() lifts the rule first. The last tests repeat one long run
 * with different seeds and compare its outcome with a normal login.
 */
#include "Session.h"
#include "contacts/UserInfoManager.h"
#include "model/UnReadNews.h"

namespace velmora {
namespace {

class SlowLine : public SessionTest {
 protected:
  struct Merchant {
    const char* account;
    int trade;
  };
  static constexpr Merchant AGENT{"fangchan", BaseIdentityChooseType::HOUSE},
      HIRER{"zhaopin", BaseIdentityChooseType::ZP}, SELLER{"ershouche", BaseIdentityChooseType::CAR},
      FURNISHER{"jiaju", BaseIdentityChooseType::OTHER};

  // Whether the merchant is online on the main screen.
  bool isIn() const { return !user->isOffline() && mainScreen(); }
  // The count lives in a singleton, so the loops below log out between two merchants, lest the
  // first one's messages pass for the second's.
  static bool hasMessage() { return UnReadNews::getInstance().msgNewsNum > 0; }
};

TEST_F(SlowLine, HeGetsInAndReadsWhenEachAnswerTakesEightSeconds) {
  for (const Merchant& merchant : {AGENT, HIRER}) {
    SCOPED_TRACE(merchant.account);
    chatServer.customers.say(demo::LIN, merchant.trade == AGENT.trade ? BROKER : RECRUITER, "在吗？");
    server["*"].late(8000);
    press(merchant.account, merchant.trade);
    // At eight seconds an answer, 60 seconds leave room for seven requests that wait for one
    // another (56 seconds), but not for eight (64).
    EXPECT_TRUE(within(60, [&] { return isIn() && hasMessage(); }));
    EXPECT_EQ(alerts(), 0);
    server["*"].mend();
    tell(IMEvent::CHANGE_USER);
    // The app leaves ten seconds between two connection attempts. Without this pause, that wait
    // could eat into the next round's time limit.
    seconds(10);
  }
}

TEST_F(SlowLine, HisDeskHasItsFiguresHoweverLateTheyCome) {
  for (const Merchant& merchant : {AGENT, SELLER, FURNISHER}) {
    SCOPED_TRACE(merchant.account);
    server["*"].late(8000);
    press(merchant.account, merchant.trade);
    ASSERT_TRUE(within(60, [&] { return isIn(); }));
    const auto lacksFigure = [](const QString& text) { return text.contains("--") || text.endsWith("上户更快！"); };
    EXPECT_TRUE(within(60, [&] {
      const QStringList shown = driver.texts();
      // The heading must be there too, because none_of is also true for an empty screen.
      return shown.contains("昨日浏览") && std::ranges::none_of(shown, lacksFigure);
    }));
    server["*"].mend();
    tell(IMEvent::CHANGE_USER);
    seconds(10);
  }
}

// The loss of any one answer delays the login by ten seconds.
TEST_F(SlowLine, ALostAnswerIsAskedForAgain) {
  for (const char* answer : {"user.login", "user.query", "user.passport_login", "vip.get_info", "hire.getuserinfo2"}) {
    SCOPED_TRACE(answer);
    server[answer].next().silent();
    press(HIRER.account, HIRER.trade);
    // Ten seconds for the lost answer leave two for the rest of the login, so a second wait of
    // that length would fail the test.
    EXPECT_TRUE(within(12, [&] { return isIn(); }));
    EXPECT_EQ(alerts(), 0);
    tell(IMEvent::CHANGE_USER);
    seconds(10);
  }
}

TEST_F(SlowLine, WhatWasToldBeforeTheLineBrokeIsNotAskedForAgain) {
  server["hire.getuserinfo2"].hold();
  press(HIRER.account, HIRER.trade);
  ASSERT_TRUE(within(5, [&] { return server["hire.getuserinfo2"].held() == 1; }));
  // Lifted before the break, so that the request is answered when the next connection repeats it.
  server["hire.getuserinfo2"].mend();
  im.breakLines();
  ASSERT_TRUE(within(30, [&] { return isIn(); }));
  // The counts cover both connections: 1 means that the second login did not ask again.
  EXPECT_EQ(server["vip.get_info"].count(), 1);
  EXPECT_EQ(server["user.passport_login"].count(), 1);
}

// A customer's message must be received even before the contact list is loaded. When the list comes, the customer moves
// to the group that the list names.
TEST_F(SlowLine, HisCustomersMessagesWaitForNoList) {
  chatServer.customers.say(demo::LIN, BROKER, "在吗？");
  server["user.get_timestamp"].hold();
  press(AGENT.account, AGENT.trade);
  EXPECT_TRUE(within(5, [&] { return hasMessage(); }));
  server["user.get_timestamp"].mend();
  server["user.get_timestamp"].release();
  ASSERT_TRUE(within(5, [&] { return ready(); }));
  const auto lin = bean<UserInfoManager>("userInfoManager")->getFriend(demo::LIN);
  ASSERT_TRUE(lin);
  EXPECT_EQ(lin->tid, 5);
  // The unread message must move with the customer into the group's own total. teamMap gives the
  // position in teamData of the group with id 5.
  EXPECT_EQ(user->teamData[user->teamMap[5]]->msgNum, 1);
}

// On a new phone no contacts are stored, so all of them must come from the server.
TEST_F(SlowLine, HisContactsComeHoweverLate) {
  chatServer.friends.setFriend(BROKER, demo::LIN, {});
  server["*"].late(8000);
  server["user.get_timestamp"].next().silent();
  press(AGENT.account, AGENT.trade);
  EXPECT_TRUE(within(120, [&] { return bool(bean<UserInfoManager>("userInfoManager")->getFriend(demo::LIN)); }));
}

TEST_F(SlowLine, HisContactsComeAlsoWhereNobodyTellsWhetherTheyHaveChanged) {
  chatServer.friends.setFriend(BROKER, demo::LIN, {});
  // Unlike a lost answer, a failure does arrive, so the app must go on to load the list without
  // knowing whether it changed.
  server["user.get_timestamp"].next().fail();
  press(AGENT.account, AGENT.trade);
  EXPECT_TRUE(within(60, [&] { return bool(bean<UserInfoManager>("userInfoManager")->getFriend(demo::LIN)); }));
}

// The phone has slept, and the app was not told that the connection is lost.
TEST_F(SlowLine, BackInTheAppHeIsOnlineAgainWithinSeconds) {
  ASSERT_TRUE(logIn(AGENT.account, AGENT.trade));
  seconds(31);
  // The server goes quiet without closing the connection, so only a missing answer can show the
  // app that the line is dead.
  im.temper.silent = true;
  driver.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  driver.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  EXPECT_TRUE(within(6, [&] { return user->isOffline(); }));
}

// The answer to an echo is as late as all other answers. The app must not take that for a lost connection.
TEST_F(SlowLine, ComingBackToTheAppBreaksNoSlowLine) {
  im.temper.lateMs = 6000;
  press(AGENT.account, AGENT.trade);
  ASSERT_TRUE(within(60, [&] { return isIn(); }));
  seconds(40);
  EXPECT_FALSE(user->isOffline());
  driver.stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  driver.stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  // within() ends early once its condition holds, so expecting false watches the line for the full
  // 40 seconds.
  EXPECT_FALSE(within(40, [&] { return user->isOffline(); }));
}

TEST_F(SlowLine, WhoIsNewHasHisNameHoweverLateItComes) {
  ASSERT_TRUE(logIn(AGENT.account, AGENT.trade));
  // A customer whose shown name is still the uid counts as unnamed.
  const auto isNamed = [&](const QString& uid) {
    const auto customer = bean<UserInfoManager>("userInfoManager")->getFriend(uid);
    return customer && customer->showName.value() != uid;
  };
  server["user.query"].late(8000);
  chatServer.customers.say(demo::LIN_FANG, BROKER, "在吗？");
  EXPECT_TRUE(within(60, [&] { return isNamed(demo::LIN_FANG); }));
  server["user.query"].hold();
  chatServer.customers.say(demo::LIANG_GUODONG, BROKER, "在吗？");
  ASSERT_TRUE(within(60, [&] { return server["user.query"].held() > 0; }));
  server["user.query"].mend();
  im.breakLines();
  EXPECT_TRUE(within(60, [&] { return isNamed(demo::LIANG_GUODONG); }));
}

// The parameter is a seed: it determines which answers are lost, late or overtaken, and when the connection breaks.
class BadLine : public SlowLine, public testing::WithParamInterface<int> {
 protected:
  // Flattens groups, their members and recent chats into one list. Order counts when two such
  // lists are compared, as do unread numbers and last messages.
  QStringList contacts() const {
    QStringList all;
    const auto add = [&](const Friend& one) { all += one.showName.value() + ' ' + QString::number(one.msgNum); };
    for (const auto& group : user->teamData.toVector()) {
      add(*group);
      for (const auto& one : group->children.toVector()) add(*one);
    }
    for (const auto& one : user->RecentContactsListData->toVector()) all += one->showName + one->recentChatMessage;
    return all;
  }
};

TEST_P(BadLine, BringsHimAllThatAGoodOneDoes) {
  for (const quint64 customer : {demo::LIN, demo::LIN_FANG}) chatServer.customers.say(customer, BROKER, "在吗？");
  server.calls.seed = GetParam();
  server["*"].jumble(9000, 2000);
  server["*"].oneIn(12).silent();
  press(AGENT.account, AGENT.trade);
  for (int second = 0; second < 300; ++second) {
    // Breaks the line once a minute, four times in all: seed 3 does so at seconds 15, 75, 135 and
    // 195. Even seed 11, whose last break is at 235, leaves 65 seconds to recover.
    if (second < 240 && second % 60 == GetParam() * 5) im.breakLines();
    if (second == 100) chatServer.customers.say(demo::LIANG_GUODONG, BROKER, "价格？");
    seconds(1);
  }
  // Taken before logging out, which empties the contact lists.
  const QStringList there = contacts();
  server["*"].mend();
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn(AGENT.account, AGENT.trade));
  seconds(5);
  EXPECT_EQ(there, contacts());
  // Two messages were sent before the login and one at second 100. A lost or doubly counted
  // message would change the sum.
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, 3);
}

// Seeds run from 0 to 11. Seed 12 would never break the line, since a remainder of 60 cannot
// occur.
INSTANTIATE_TEST_SUITE_P(Seeds, BadLine, testing::Range(0, 12));

}  // namespace
}  // namespace velmora

#include "../Talk.h"
#include "chat/cards/ChatCards.h"
#include "contacts/NoticeKeeper.h"
#include "sql/SqlHealth.h"
#include "sql/proxy/FriendProxy.h"
#include "sql/proxy/UserRecommendProxy.h"

namespace velmora {
namespace {

TEST_F(Talk, OnAFullDiskStoredMessagesStayOnTheServerAndTheMerchantIsToldOnce) {
  quiet();
  sayEarlier(20);
  logInAgain();
  ASSERT_TRUE(waitFor([&] { return texts(LI).size() == 5; }));
  {
    const FullDisk disk;
    pass(10);
    EXPECT_EQ(alerts(), 1);
    PopUpManager::getInstance().cleanPool();
    sayLive();
    pass(70);
    EXPECT_EQ(alerts(), 0);
    EXPECT_EQ(onServer(), 16);
    EXPECT_EQ(unread(), 5);
    EXPECT_EQ(contact(LI)->recentChatMessage, "第5条");
  }
  pass(40);
  EXPECT_EQ(texts(LI), upTo(21));
  EXPECT_EQ(unread(), 21);
  EXPECT_EQ(onServer(), 0);
  // The server has complained about missing receipts: the app acknowledges no message that it cannot store.
  server.calls.complaints.clear();
}

TEST_F(Talk, ACardThatIsSentAgainOnAFullDiskStaysInTheChat) {
  openChat();
  const PostCardVo card{contact(LI), QString::number(demo::TWO_ROOMS_TO_LET), PostChatVo::FROM_LIST,
                        Concession::NOT_CHOSEN};
  server["msg.send"].fail();
  HandleToken::make(ChatEvent::SEND_POST_CARD, card)
      ->req(Framework::getInstance().getControllerById(ChatController::ID));
  ASSERT_TRUE(waitFor([&] { return lines().contains(FAILED); }));
  const QStringList before = lines();
  const FullDisk disk;
  EXPECT_FALSE(manager->sendMessage(log(LI).back().content, contact(LI)));
  EXPECT_EQ(lines(), before);
}

// Some servers delete a message once they have delivered it, so the app must keep it until the disk has room.
TEST_F(Talk, ALiveMessageThatFindsNoRoomWaitsUnacknowledged) {
  quiet();
  {
    const FullDisk disk;
    sayLive();
    pass(1);
    EXPECT_EQ(asked("ack"), 0);
    EXPECT_EQ(unread(), 0);
  }
  im.onRaw("msg", "get_offline_msg", [](auto&, const auto&, auto&) { return 200000u; });
  pass(31);
  EXPECT_EQ(texts(LI), upTo(1));
  EXPECT_EQ(asked("ack"), 1);
  EXPECT_EQ(unread(), 1);
  // The server has complained about a missing receipt: the app acknowledges no message that it cannot store.
  server.calls.complaints.clear();
}

TEST_F(Talk, AFileThatAnotherProgramHoldsIsNoFullDisk) {
  quiet();
  {
    SQLite::Database other(SQLConnect::getInstance().file_PrivateDB().toStdString(), SQLite::OPEN_READWRITE);
    other.exec("BEGIN IMMEDIATE");
    sayLive();
    pass(1);
    EXPECT_EQ(alerts(), 1);
    EXPECT_FALSE(SqlHealth::isDiskFull());
    EXPECT_EQ(unread(), 0);
  }
  pass(31);
  EXPECT_EQ(texts(LI), upTo(1));
  const FullDisk disk;
  sayLive();
  pass(1);
  EXPECT_TRUE(SqlHealth::isDiskFull());
  server.calls.complaints.clear();  // the server misses receipts for the messages that the app could not store
}

TEST_F(Talk, NoPageIsAskedAfterANoticeThatCouldNotBeStored) {
  quiet();
  sayEarlier(7);
  logInAgain();
  ASSERT_TRUE(waitFor([&] { return texts(LI).size() == 5; }));
  {
    const FullDisk disk;
    NoticeKeeper().keep({}, [&] {
      return bean<UserInfoManager>("userInfoManager")->addSystemMessage(std::make_shared<SystemMessage>());
    });
  }
  pass(10);
  EXPECT_EQ(UnReadNews::getInstance().systemNewsNum, 0);
  EXPECT_EQ(onServer(), 7);
  pass(25);
  EXPECT_EQ(texts(LI), upTo(7));
}

TEST_F(Talk, APageThatGoesWrongIsAskedAgain) {
  using Route = localserver::Route;
  const std::function<void(const Route&)> faults[] = {[](const Route& page) { page.garble(); },
                                                      [](const Route& page) { page.fail(); }, &Route::silent};
  for (const auto& spoil : faults) {
    quiet();
    sayEarlier(7);
    spoil(server["msg.get_offline_msg"].after(1).next());
    logInAgain();
    ASSERT_TRUE(loaded());
    pass(45);
    ASSERT_EQ(texts(LI), upTo(said));
  }
}

TEST_F(Talk, APageThatComesAfterAChangeOfUserStaysWithItsMerchant) {
  quiet();
  sayEarlier(12);
  server["msg.get_offline_msg"].after(1).next().hold();
  logInAgain();
  ASSERT_TRUE(within(30, [&] { return server["msg.get_offline_msg"].held() == 1; }));
  tell(IMEvent::CHANGE_USER);
  im.requests.clear();
  ASSERT_TRUE(logIn("ershouche", BaseIdentityChooseType::CAR));
  server["msg.get_offline_msg"].release();
  pass(2);
  EXPECT_EQ(texts(LI), QStringList());
  logInAgain();
  ASSERT_TRUE(within(30, [&] { return onServer() == 0; }));
  EXPECT_EQ(texts(LI), upTo(12));
}

TEST_F(Talk, MessagesWithoutAnIdAreAllShown) {
  pass(1);
  const auto say = [&](const char* text) {
    im.notify(BROKER, "msg", "notify", messageFrom(LI, 0, text));
    quiet();
  };
  contact(LI)->status = UserInfo::ONLINE;
  say("一");
  say("二");
  openChat();
  say("三");
  EXPECT_EQ(lines(), (QStringList{"一", "二", "三"}));
  // The server sends a message again if it has had no receipt.
  say("三");
  EXPECT_EQ(lines(), (QStringList{"一", "二", "三"}));
  // Clear the server's complaints: the app acknowledges these messages with the id 0, since they have none.
  server.calls.complaints.clear();
}

TEST_F(Talk, WhatIsUnreadStaysSoUntilItsChatIsOpened) {
  chatServer.customers.say(STRANGER, BROKER, "在吗？");
  sayLive(2);
  quiet();
  ASSERT_TRUE(FriendProxy::getInstance().delete_Friend({QString::number(STRANGER)}));
  const auto comesBack = [&](const char* merchant, int trade) {
    restartApp();
    ASSERT_TRUE(logIn(merchant, trade));
    pass(1);
  };
  comesBack("fangchan", BaseIdentityChooseType::HOUSE);
  EXPECT_EQ(unread(), 3);
  sayLive();
  quiet();
  EXPECT_EQ(contact(LI)->msgNum, 3);
  driver.tap("消息");
  driver.tap("第3条");
  EXPECT_EQ(unread(), 1);

  comesBack("ershouche", BaseIdentityChooseType::CAR);
  EXPECT_EQ(unread(), 0);
  comesBack("fangchan", BaseIdentityChooseType::HOUSE);
  EXPECT_EQ(unread(), 1);
  driver.tap("消息");
  driver.tap("在吗？");
  EXPECT_EQ(unread(), 0);
}

// The device stores a limited number of strangers. One who is no longer stored may still have a row in the message
// list.
TEST_F(Talk, WhoIsLeftOnlyInTheMessageListIsHeardInHisOpenChat) {
  pass(1);
  chatServer.customers.say(STRANGER, BROKER, "一");
  quiet();
  ASSERT_TRUE(FriendProxy::getInstance().delete_Friend({QString::number(STRANGER)}));
  restartApp();
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  driver.tap("消息");
  driver.tap("一");
  const int logins = asked("login");
  breakLine();
  // The app may log in again so quickly that this test never sees the merchant offline. So a new login counts, too.
  ASSERT_TRUE(waitFor([&] { return user->isOffline() || asked("login") > logins; }));
  ASSERT_TRUE(within(60, [&] { return !user->isOffline(); }));
  pass(1);
  chatServer.customers.say(STRANGER, BROKER, "二");
  quiet();
  EXPECT_THAT(lines(), testing::Contains("二"));
  EXPECT_EQ(unread(), 0);
}

// Base of the tests in which messages arrive while the merchant logs in for the first time. So SetUp() does not log in.
class FirstLogin : public Talk {
 protected:
  void SetUp() override { IMSocket::setNotifyGate(true); }
  // Sends a message of which the server keeps no copy.
  void tellOnce(localserver::IMSession& session) { session.notify("msg", "notify", messageFrom(WANG, 7, "在吗？")); }
};

TEST_F(FirstLogin, WhatIsToldBeforeAnybodyListensWaits) {
  when([&] { return asked("query") > 0; }, [&](auto& session) { tellOnce(session); });
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(loaded());
  quiet();
  EXPECT_EQ(texts(WANG), QStringList{"在吗？"});
}

TEST_F(FirstLogin, OnAFullDiskGetsTheMessagesOnceThereIsRoom) {
  sayEarlier(3);
  {
    const FullDisk disk;
    press("fangchan", BaseIdentityChooseType::HOUSE);
    ASSERT_TRUE(loaded());
    pass(5);
    EXPECT_EQ(onServer(), 3);
  }
  pass(40);
  EXPECT_EQ(texts(LI), upTo(3));
}

TEST_F(FirstLogin, LosesNothingWhenTheLineBreaksDuringTheLoading) {
  sayEarlier(8);
  bool broken = false;
  when([&] { return asked("get_timestamp") > 0; },
       [&](auto& session) {
         session.reset();
         broken = true;
       });
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return broken; }));
  when([&] { return asked("query") > 1; }, [&](auto& session) { tellOnce(session); });
  ASSERT_TRUE(within(30, [&] { return onServer() == 0; }));
  quiet();
  EXPECT_EQ(texts(LI), upTo(8));
  EXPECT_EQ(texts(WANG), QStringList{"在吗？"});
}

TEST_F(Talk, TheLoginAfterAKickOutDuringAReconnectionFetchesWhatWaits) {
  quiet();
  im.requests.clear();
  when([&] { return asked("get_info") > 0; }, [&](auto&) { server.get<localserver::UserService>().kickOut(BROKER); });
  breakLine();
  ASSERT_TRUE(within(30, [&] { return user->selfUid.isEmpty(); }));
  sayEarlier(3);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  pass(2);
  EXPECT_EQ(texts(LI), upTo(3));
}

TEST_F(Talk, AFetchEndsWithItsConnection) {
  quiet();
  sayEarlier(30);
  logInAgain();
  ASSERT_TRUE(waitFor([&] { return texts(LI).size() == 5 && ready(); }));
  breakLine();
  ASSERT_TRUE(within(30, [&] { return ready(); }));  // the first try to log in again may fail
  pass(10);
  // The new login requests at most seven pages: six with messages, and an empty one at the end. The first request is
  // not counted, since ready() has cleared the list of requests after it.
  EXPECT_LE(asked("get_offline_msg"), 6);
  EXPECT_EQ(texts(LI), upTo(30));
}

TEST_F(Talk, ASelectedCustomerWhoIsOfferedAgainIsThereOnce) {
  quiet();
  im.onRaw("msg", "ack", [](auto&, const auto&, auto&) { return 200000u; });
  chatServer.messages.write(LI, BROKER, "<msg><bell type='21'><content c='想租两居'/></bell></msg>");
  quiet();
  logInAgain();
  ASSERT_TRUE(within(30, [&] { return onServer() == 0; }));
  EXPECT_EQ(UserRecommendProxy::getInstance().check_UserRecommend().size(), 1u);
}

// Each round interrupts the same conversation one request later: the disk fills up, or the connection breaks.
// Afterwards, each message must be there exactly once.
class AtEachStep : public Talk, public testing::WithParamInterface<bool> {};

TEST_P(AtEachStep, WhatWasDeliveredIsThereOnceAndWhatWasNotSaysSo) {
  const bool disk = GetParam();
  QStringList written;
  int step = 0;
  for (bool struck = true; struck; ++step) {
    SCOPED_TRACE(step);
    struck = false;
    std::optional<FullDisk> full;
    quiet();
    sayEarlier(6);
    logInAgain();
    const auto steps = [&] { return asked("get_offline_msg") + asked("ack") + asked("send"); };
    when([&] { return steps() > step; },
         [&](auto& session) {
           struck = true;
           disk ? void(full.emplace()) : session.reset();
         });
    ASSERT_TRUE(loaded());
    const auto goOn = [&](auto done) { ASSERT_TRUE(within(60, [&] { return done() || (full && alerts() > 0); })); };
    goOn([&] { return onServer() == 0; });
    sayLive();
    goOn([&] { return onServer() == 0; });
    for (const char* const which : {"甲", "乙"}) {
      const QString text = which + QString::number(step);
      const size_t before = copies().size();
      if (!manager->sendMessage(MsgXMLAnalysis::createMsgXml(text, manager->ownName()), contact(LI))) continue;
      written += ">" + text;
      goOn([&] { return copies().size() > before && !user->isOffline(); });
      quiet();
    }
    full.reset();
    PopUpManager::getInstance().cleanPool();
    im.temper.spoil = nullptr;
    ASSERT_TRUE(within(60, [&] { return onServer() == 0; }));

    const QStringList all = texts(LI);
    ASSERT_EQ(all.filter("第"), upTo(said));
    ASSERT_EQ(all.filter(">"), written);
    EXPECT_EQ(unread(), said);
    for (const QString& text : written.filter(QString::number(step))) {
      const auto has = [&](const auto& copy) { return QString::fromStdString(copy.msg_data()).contains(text.mid(1)); };
      EXPECT_TRUE(within(20, [&] { return std::ranges::any_of(copies(), has); })) << text.toStdString();
    }
  }
  EXPECT_GT(step, 6);
  // Ignore the server's complaints about missing receipts: the app does not acknowledge messages that it cannot store
  // on a full disk.
  server.calls.complaints.clear();
}

INSTANTIATE_TEST_SUITE_P(, AtEachStep, testing::Bool(),
                         [](const auto& info) { return info.param ? "TheDiskFills" : "TheLineBreaks"; });

}  // namespace
}  // namespace velmora

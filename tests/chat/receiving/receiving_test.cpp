#include "../Talk.h"
#include "imsocket/msg/IMsg.h"
#include "localserver/chat/OrdersService.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/alerts/PassingHint.h"

namespace velmora {
namespace {

// Returns how many numbered messages the log holds for these customers; -1 if one is out of order or stored twice.
int numbered(const QStringList& customers) {
  int count = 0;
  for (const QString& uid : customers) {
    int last = 0;
    for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_uid(uid)) {
      static const QRegularExpression number("第(\\d+)条");
      const int one = number.match(row.content).captured(1).toInt();
      if (one <= last) {
        ADD_FAILURE() << uid.toStdString() << ": " << one << " after " << last;
        return -1;
      }
      last = one;
      ++count;
    }
  }
  return count;
}

const QStringList CUSTOMERS{demo::LIN, demo::WANG, demo::LIU_HAITAO, demo::WU_JIANJUN, demo::CAO_YING};

// New messages arrive while the app fetches the stored ones from the server, and some of them come in both ways.
class Flood : public Talk {
 protected:
  Flood() { chatServer.customers.pace.flood = 10000; }
};

TEST_F(Flood, TenThousandMessagesAreThereOnceAndInOrder) {
  ASSERT_TRUE(within(30, [&] { return chatServer.mailbox.waiting(BROKER) == 0; }));
  EXPECT_EQ(numbered(CUSTOMERS), 10000);
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, 10000);
  int unread = 0;
  for (const QString& uid : CUSTOMERS) unread += contact(uid.toULongLong())->msgNum;
  EXPECT_EQ(unread, 10000);
}

TEST_F(Talk, NoneIsLostDoubledOrOutOfOrderWhileTheLineBreaks) {
  constexpr int COUNT = 10000, A_SECOND = 40, BREAK_SECONDS = 4;
  int said = 0;
  const auto say = [&](int count) {
    for (; count > 0 && said < COUNT; --count) {
      ++said;
      const quint64 customer = CUSTOMERS[said % CUSTOMERS.size()].toULongLong();
      chatServer.customers.say(customer, BROKER, QString("第%1条").arg(said));
    }
  };
  // Advances the clock by a second once the sockets have nothing more to do.
  const auto second = [&] {
    const auto& asked = im.requests;
    for (size_t before = 0; before != asked.size();) {
      before = asked.size();
      waitFor([&] { return asked.size() != before; }, 2);
    }
    Clock::instance().advance(1000);
  };
  for (int passed = 1; said < COUNT; ++passed) {
    say(A_SECOND / 2);
    waitFor([] { return false; }, 1);
    // The connection breaks in the middle of a burst: some messages have arrived, and some of these are acknowledged.
    if (passed % BREAK_SECONDS == 0) breakLine();
    say(A_SECOND / 2);
    second();
  }
  for (int left = 3000; chatServer.mailbox.waiting(BROKER) > 0 && left > 0; --left) second();
  EXPECT_EQ(chatServer.mailbox.waiting(BROKER), 0);
  EXPECT_EQ(numbered(CUSTOMERS), COUNT);
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, COUNT);
}

// The app receives only five stored messages a second.
TEST_F(Talk, ALiveMessageWaitsForNoneOfAThousandStoredOnes) {
  tell(IMEvent::CHANGE_USER);
  chatServer.customers.flood(BROKER, 1000);
  ASSERT_TRUE(waitFor([&] { return chatServer.mailbox.waiting(BROKER) == 1000; }));
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto li = contact(LI);
  li->isUse = true;
  chatServer.customers.say(LI, BROKER, "第2000条");
  chatServer.customers.say(STRANGER, BROKER, "第2001条");
  ASSERT_TRUE(within(1, [&] { return texts(LI).contains("第2000条") && texts(STRANGER).contains("第2001条"); }));
  EXPECT_LT(MsglogProxy::getInstance().check_msglog().size(), 50u);
  Clock::instance().advance(10);
  ASSERT_TRUE(send(LI, "第3000条"));

  // The live messages stay the newest, in the log and in the message list, even if the app ends before it has fetched
  // all stored ones.
  const auto newest = [&] {
    QStringList all;
    for (int i = 0; i < 2; ++i) all += user->RecentContactsListData->at(i)->showName.value();
    return all;
  };
  const QStringList names{li->showName.value(), contact(STRANGER)->showName.value()};
  for (const bool restarted : {false, true}) {
    SCOPED_TRACE(restarted);
    if (restarted) {
      restartApp();
      ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    }
    const auto left = chatServer.mailbox.waiting(BROKER);
    ASSERT_TRUE(within(300, [&] { return chatServer.mailbox.waiting(BROKER) <= (restarted ? 0 : left - 300); }));
    EXPECT_EQ(newest(), names);
    EXPECT_EQ(contact(STRANGER)->recentChatMessage, "第2001条");
    EXPECT_EQ(texts(LI).mid(texts(LI).size() - 2), QStringList({"第2000条", ">第3000条"}));
    EXPECT_GT(numbered(CUSTOMERS), 300);
  }
  EXPECT_EQ(numbered(CUSTOMERS), 1003);
}

// The messages that wait on the server are too long to be sent together. The app must fetch them one by one, or it
// would request the same page for ever.
TEST_F(Talk, HugeMessagesInTheServersStoreKeepNobodyElsesBack) {
  tell(IMEvent::CHANGE_USER);
  proto::msg::CMsgPBContent huge;
  huge.set_from_uid(STRANGER);
  huge.set_to_uid(BROKER);
  huge.set_msg_type(1);
  for (const int size : {9'000'000, 9'000'000, (16 << 20) - 200}) {
    huge.set_msgid(huge.msgid() + 1);
    huge.set_msg_data(std::string(size_t(size), 'w'));
    chatServer.mailbox.post(BROKER, "notify", huge, STRANGER, huge.msgid(), true);
  }
  chatServer.customers.say(LI, BROKER, "在吗？", Clock::instance().now() / 1000);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_TRUE(within(120, [&] { return chatServer.mailbox.waiting(BROKER) == 0; }));
  EXPECT_TRUE(texts(LI).contains("在吗？"));
}

// Messages that have waited on the server are inserted above the live ones. The live messages must keep their row ids,
// because moving a row means writing its whole content again.
TEST_F(Talk, AStoredMessageFindsRoomBeforeWhatCameLive) {
  auto fetch = server["msg.get_offline_msg"];
  fetch.next().hold();
  for (const char* text : {"一", "二"}) chatServer.customers.say(LI, BROKER, text, Clock::instance().now() / 1000);
  manager->getOfflineMsg();
  ASSERT_TRUE(waitFor([&] { return fetch.held() == 1; }));
  for (const char* text : {"三", "四"}) chatServer.customers.say(LI, BROKER, text);
  ASSERT_TRUE(waitFor([&] { return log(LI).size() == 2; }));
  const std::vector<MsglogRow> live = log(LI);
  fetch.release();
  ASSERT_TRUE(within(5, [&] { return log(LI).size() == 4; }));
  EXPECT_EQ(texts(LI), QStringList({"一", "二", "三", "四"}));
  EXPECT_EQ(log(LI)[2].id, live[0].id);
  EXPECT_EQ(log(LI)[3].id, live[1].id);
}

TEST_F(Talk, NotesOfEarlierVisitsMoveHisMessagesOnce) {
  for (const char* text : {"一", "二"}) chatServer.customers.say(LI, BROKER, text);
  ASSERT_TRUE(waitFor([&] { return log(LI).size() == 2; }));
  const auto note = [&](const char* text) {
    const ChatMsgData record{QString::number(LI), text, MsgXMLAnalysis::createMsgXml(text, ""), false, 1000};
    std::ignore = manager->saveNewMsg(contact(LI), record, {.noRecent = true, .byTime = true});
    return log(LI).back().id;
  };
  const qint64 moved = note("早上");
  EXPECT_EQ(note("中午"), moved);
  EXPECT_EQ(texts(LI), QStringList({"早上", "中午", "一", "二"}));
}

TEST_F(Talk, AFailureThatHeKnowsIsNotToldAgainWhenAnEarlierVisitMovesIt) {
  const auto isTold = [] { return !PassingHint::instance().texts().filter("没有发送成功").isEmpty(); };
  server["msg.send"].fail();
  send(LI, "好的");
  ASSERT_TRUE(within(60, isTold));
  seconds(20);
  const ChatMsgData visit{QString::number(LI), "早上", MsgXMLAnalysis::createMsgXml("早上", ""), false, 1000};
  std::ignore = manager->saveNewMsg(contact(LI), visit, {.noRecent = true, .byTime = true});
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  EXPECT_FALSE(within(3, isTold));
}

// An order that arrives while the merchant is online must stay below the older messages that the app fetches from the
// server later. The app places these by their numeric ids, but an order has none.
TEST_F(Talk, ALiveOrderStaysBehindTheStoredMessages) {
  tell(IMEvent::CHANGE_USER);
  const qint64 earlier = Clock::instance().now() / 1000 - 600;
  for (int i = 0; i < 20; ++i) chatServer.customers.say(LI, BROKER, QString("第%1条").arg(i), earlier + i);
  ASSERT_TRUE(waitFor([&] { return chatServer.mailbox.waiting(BROKER) == 20; }));
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  const auto isLast = [&] { return !log(LI).empty() && log(LI).back().msgid.startsWith("order-"); };
  server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LI), 800);
  ASSERT_TRUE(within(1, isLast));
  ASSERT_TRUE(within(30, [&] { return log(LI).size() == 21; }));
  EXPECT_TRUE(isLast());
}

// The app holds back an order that arrives during a login. If this login fails, the order is stored only after the next
// one. It must then be placed above the newer messages that the customer has written meanwhile.
TEST_F(Talk, AnOrderThatHasWaitedForTheNextLoginStaysBeforeWhatFollowedIt) {
  server["user.login"].hold();
  im.breakLines();
  ASSERT_TRUE(within(60, [&] { return server["user.login"].held() > 0; }));
  chatServer.customers.say(LI, BROKER, "第1条");
  server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LI), 800);
  chatServer.customers.say(LI, BROKER, "第2条");
  seconds(1);
  im.breakLines();
  for (const char* text : {"第3条", "第4条"}) chatServer.customers.say(LI, BROKER, text);
  server["user.login"].mend();
  ASSERT_TRUE(within(60, [&] { return chatServer.mailbox.waiting(BROKER) == 0 && log(LI).size() == 5; }));
  QStringList words = texts(LI);
  EXPECT_TRUE(words.takeAt(1).startsWith("求租"));
  EXPECT_EQ(words, QStringList({"第1条", "第2条", "第3条", "第4条"}));
}

TEST_F(Talk, TheNoteOfAVisitStandsAboveEachLaterAnswerWhateverTheCustomersClockSays) {
  constexpr qint64 MINUTE = 60'000;
  const qint64 visit = Clock::instance().now() - 60 * MINUTE;
  const struct {
    // The messages of a chat: the text, and its time by the writer's clock, in minutes after the visit (negative:
    // before it). The merchant's texts begin with ">". In `expected`, "〇" is the note about the visit.
    std::vector<std::pair<const char*, qint64>> talk;
    QStringList expected;
  } CASES[] = {{{{">答", 5}, {"慢", -2}}, {"〇", ">答", "慢"}},
               {{{"快", 1439}, {">答", -1}, {"快", 1441}}, {"快", ">答", "〇", "快"}},
               {{{"早", -9}, {"晚", 1}, {"晚", 2}}, {"早", "〇", "晚", "晚"}}};
  for (const auto& [talk, expected] : CASES) {
    ASSERT_TRUE(userTable().write("DELETE FROM msglog"));
    for (const auto& [text, minutes] : talk) {
      const bool isOwn = *text == '>';
      const QString id = manager->newMsgId(), body = MsgXMLAnalysis::createMsgXml(text + isOwn, "");
      MsglogProxy::getInstance().insert_msglog({QString::number(LI), id, body, isOwn, visit + minutes * MINUTE});
    }
    EXPECT_TRUE(ask(ChatEvent::SIMULATE_RECEVIE_MESSAGE, {.partner = contact(LI), .content = "〇", .time = visit}));
    EXPECT_EQ(texts(LI), expected);
  }
}

// The app inserts a note about a customer's visit above newer messages, and may give these messages new, higher row
// ids. The ids then no longer show in which order the messages of several customers arrived. Messages that are fetched
// later must still find their places.
TEST_F(Talk, StoredMessagesFindTheirPlacesAlsoBesideANote) {
  const struct {
    quint64 noted, other;
    bool isNotedFirst;
  } CASES[] = {{LI, WANG, true}, {demo::LIU_HAITAO, demo::WU_JIANJUN, false}};
  for (const auto& [noted, other, isNotedFirst] : CASES) {
    SCOPED_TRACE(isNotedFirst);
    const auto say = [&](quint64 uid, const char* text) { chatServer.customers.say(uid, BROKER, text); };
    const auto sayEarlier = [&](quint64 uid, const char* text) {
      chatServer.customers.say(uid, BROKER, text, Clock::instance().now() / 1000);
    };
    auto fetch = server["msg.get_offline_msg"];
    fetch.next().hold();
    sayEarlier(noted, "一");
    manager->getOfflineMsg();
    ASSERT_TRUE(waitFor([&] { return fetch.held() == 1; }));
    say(noted, "二");
    sayEarlier(noted, "三");
    sayEarlier(other, "三");
    say(isNotedFirst ? noted : other, "四");
    say(isNotedFirst ? other : noted, "四");
    ASSERT_TRUE(waitFor([&] { return texts(noted).size() == 2 && texts(other).size() == 1; }));
    ASSERT_TRUE(ask(ChatEvent::SIMULATE_RECEVIE_MESSAGE, {.partner = contact(noted), .content = "〇", .time = 1000}));
    fetch.release();
    ASSERT_TRUE(within(5, [&] { return texts(other).size() == 2; }));
    EXPECT_EQ(texts(noted), QStringList({"〇", "一", "二", "三", "四"}));
    EXPECT_EQ(texts(other), QStringList({"三", "四"}));
    seconds(5);  // until nothing is left to fetch
  }
}

// A message whose acknowledgement is lost is fetched again after the next login.
TEST_F(Talk, ACopyIsAcknowledgedAndNotTakenAgain) {
  int acknowledged = 0;
  im.onRaw("msg", "ack", [&](auto&, const auto&, auto&) {
    ++acknowledged;
    return 200000u;
  });
  chatServer.customers.say(LI, BROKER, "在吗？");
  ASSERT_TRUE(waitFor([&] { return acknowledged == 1; }));
  tell(IMEvent::CHANGE_USER);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ASSERT_TRUE(within(5, [&] { return asked("get_offline_msg") > 0; }));
  driver.wait(1);
  EXPECT_EQ(texts(LI), QStringList{"在吗？"});
  // Messages of two customers may have the same id.
  MsgSendNotify same;
  same.msgId = log(LI).front().msgid, same.fromUid = QString::number(WANG), same.toUid = user->selfUid;
  same.msgData = "您好", same.time = "1700000000";
  SocketDataAgent agent;
  agent.content = same;
  IMSocket::msg().dispatch(IMsg::MSG_NOTIFY, agent);
  EXPECT_EQ(texts(WANG), QStringList{"您好"});
  // A message that is addressed to another merchant is ignored.
  same.msgId = "5", same.toUid = demo::RECRUITER.uid;
  agent.content = same;
  IMSocket::msg().dispatch(IMsg::MSG_NOTIFY, agent);
  EXPECT_EQ(texts(WANG).size(), 1);
}

TEST_F(Talk, CountsWhatTheUserDoesNotSee) {
  const auto li = contact(LI);
  const auto group = user->teamData.value(user->teamMap.value(li->tid));
  const auto& total = UnReadNews::getInstance().msgNewsNum;
  struct {
    bool foreground, open;
    int unread;
  } const cases[] = {{true, false, 1}, {true, true, 1}, {false, true, 2}, {false, false, 3}};
  int said = 0;
  for (const auto& one : cases) {
    ViewNavigator::instance().appIsActivate = one.foreground;
    li->isUse = one.open;
    chatServer.customers.say(LI, BROKER, "hi /wx");
    ASSERT_TRUE(waitFor([&] { return texts(LI).size() == said + 1; }));
    ++said;
    EXPECT_EQ(li->msgNum, one.unread) << said;
    EXPECT_EQ(total, one.unread) << said;
    EXPECT_EQ(group->msgNum, one.unread) << said;
  }
  ViewNavigator::instance().appIsActivate = true;
  EXPECT_EQ(li->recentChatMessage, "hi [表情]");
  EXPECT_EQ(user->RecentContactsListData->at(0), li);
  // A message that the merchant sends does not count as unread, even if its chat is closed.
  li->isUse = false;
  send(LI, "您好");
  EXPECT_EQ(total, 3);
  li->isUse = true;
  ask(ChatEvent::SET_FRINED, li);
  ask(ChatEvent::ACTIVATE_STATE_CHANGE, true);
  EXPECT_EQ(total, 0);
  EXPECT_EQ(li->msgNum, 0);
  EXPECT_EQ(group->msgNum, 0);
}

TEST_F(Talk, ANotificationThatComesAfterHeHasReadStays) {
  tell(IMEvent::SHOW_CHAT_VIEW, contact(LI));
  seconds(1);
  chatServer.customers.say(LI, BROKER, "在吗？");
  ASSERT_TRUE(waitFor([&] { return texts(LI).size() == 1; }));
  chatServer.customers.say(WANG, BROKER, "我到门口了");
  ASSERT_TRUE(waitFor([&] { return texts(WANG).size() == 1; }));
  seconds(6);
  EXPECT_EQ(driver.notifications().filter("我到门口了").size(), 1);
  tell(IMEvent::SHOW_CHAT_VIEW, contact(WANG));
  seconds(7);
  EXPECT_EQ(driver.notifications().filter("我到门口了").size(), 0);
}

TEST_F(Talk, WhatComesWhileAFormCoversTheChatIsNewUntilHeIsBack) {
  tell(IMEvent::SHOW_CHAT_VIEW, contact(LI));
  seconds(1);
  ViewNavigator::instance().pushView(std::make_shared<View>());
  seconds(1);
  chatServer.customers.say(LI, BROKER, "我到门口了");
  ASSERT_TRUE(waitFor([&] { return texts(LI).size() == 1; }));
  const auto expectNew = [&](int count) {
    EXPECT_EQ(contact(LI)->msgNum, count);
    EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, count);
    EXPECT_EQ(driver.notifications().filter("我到门口了").size(), count);
  };
  expectNew(1);
  for (const bool active : {false, true}) {
    ViewNavigator::instance().appIsActivate = active;
    app->stage()->dispatchEvent(EventObject(active ? Stage::ACTIVATE : Stage::DEACTIVATE));
  }
  expectNew(1);
  ViewNavigator::instance().popView();
  seconds(6);
  expectNew(0);
}

// A stranger's first message is shown at once: the stranger's name may never come.
TEST_F(Talk, AStrangerIsAnnouncedAtOnceAndNamedInSilenceWhenHisNameComes) {
  const auto isAnnouncedAs = [this](const QString& name) {
    return driver.notifications().value(0).endsWith(": " + name + "：可以短租吗？");
  };
  user->isnotdisturb.clear();
  ASSERT_FALSE(contact(STRANGER));
  server["user.query"].next().hold();
  chatServer.customers.say(STRANGER, BROKER, "可以短租吗？");
  ASSERT_TRUE(waitFor([&] { return server["user.query"].held() == 1 && contact(STRANGER); }));
  EXPECT_EQ(texts(STRANGER), QStringList{"可以短租吗？"});
  EXPECT_EQ(contact(STRANGER)->showName.value(), "陌生人");
  EXPECT_EQ(contact(STRANGER)->tid, UserInfoManager::STRANGERS);
  EXPECT_TRUE(isAnnouncedAs("陌生人"));
  EXPECT_EQ(driver.ring(), "sound vibration");
  seconds(3);
  server["user.query"].release();
  ASSERT_TRUE(waitFor([&] { return isAnnouncedAs("曹颖"); }));
  EXPECT_EQ(driver.ring(), "");
}

TEST_F(Talk, ALateNameLeavesTheNoticeOfWhoHasWrittenSince) {
  server["user.query"].next().hold();
  chatServer.customers.say(STRANGER, BROKER, "可以短租吗？");
  ASSERT_TRUE(waitFor([&] { return server["user.query"].held() == 1; }));
  chatServer.customers.say(LI, BROKER, "明天看房");
  ASSERT_TRUE(waitFor([&] { return driver.notifications().value(0).endsWith("：明天看房"); }));
  server["user.query"].release();
  ASSERT_TRUE(waitFor([&] { return contact(STRANGER)->showName.value() == "曹颖"; }));
  EXPECT_TRUE(driver.notifications().value(0).endsWith("：明天看房"));
}

// The app does not keep a stranger's contact record for long. So the name must be stored in the message list, too.
TEST_F(Talk, AStrangersNameIsStoredWithHisRowInTheMessageList) {
  chatServer.customers.say(STRANGER, BROKER, "可以短租吗？");
  ASSERT_TRUE(waitFor([&] { return contact(STRANGER) && !contact(STRANGER)->nickName().isEmpty(); }));
  const QString name = contact(STRANGER)->showName;
  ASSERT_TRUE(userTable().write("DELETE FROM friend WHERE uid = ?", QString::number(STRANGER)));
  chatServer.friends.removeFriend(BROKER, STRANGER);
  restartApp();
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ASSERT_EQ(user->RecentContactsListData->count(), 1);
  EXPECT_EQ(user->RecentContactsListData->at(0)->showName.value(), name);
}

TEST_F(Talk, ASelectedCustomerIsNoChatMessage) {
  chatServer.messages.write(LI, BROKER, "<msg><bell type='21'><content c='想租两居'/></bell></msg>");
  auto& store = UserRecommendProxy::getInstance();
  ASSERT_TRUE(waitFor([&] { return chatServer.mailbox.waiting(BROKER) == 0; }));
  ASSERT_EQ(store.check_UserRecommend().size(), 1u);
  EXPECT_EQ(store.check_UserRecommend().front().message, "想租两居");
  EXPECT_EQ(store.check_UserRecommend().front().showname, contact(LI)->showName.value());
  EXPECT_TRUE(log(LI).empty());
  EXPECT_EQ(UnReadNews::getInstance().msgNewsNum, 0);
}

}  // namespace
}  // namespace velmora

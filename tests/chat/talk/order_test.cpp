#include <random>

#include "../Talk.h"
#include "localserver/chat/OrdersService.h"

namespace velmora {
namespace {

// Random conversations over several days, with wrong clocks, broken connections and restarts of the app. A customer's
// messages must be stored in the order in which they were written. Each answer of the merchant must stand below the
// messages that the merchant had read, and above those that the customer wrote later.
class Order : public Talk {
 protected:
  static constexpr int SEED = 20261227, FEW_TALKS = 20, STEPS = 40;
  static constexpr qint64 MINUTE = 60'000, DAY = 1440 * MINUTE;

  struct Answer {
    QString text;
    QStringList above;  // the conversation that the merchant saw when answering
    int written = 0;    // how many messages the customer had sent by then
  };
  struct Customer {
    quint64 uid = 0;
    qint64 wrongBy = 0;  // how far the customer's clock is ahead, in ms
    quint64 lastId = 0;
    int said = 0, unseen = 0;
    QStringList known;  // the stored conversation at the last look()
    qint64 time = 0;    // by which the message list sorted the customer's row at the last look()
    std::vector<Answer> answers;
  };

  int below(int most) { return int(chance() % quint32(most)); }
  Customer& somebody() { return customers[size_t(below(int(customers.size())))]; }

  void say(Customer& one) {
    const qint64 now = Clock::instance().now() + one.wrongBy;
    one.lastId = std::max(one.lastId + 1, quint64(now));
    auto message = messageFrom(one.uid, one.lastId, "");
    message.set_time(quint64(now / 1000));
    message.set_msg_data(MsgXMLAnalysis::createMsgXml(QString("第%1条").arg(++one.said), "客户").toStdString());
    const char* const way = one.uid == STRANGER ? "tmp_notify" : "notify";
    chatServer.mailbox.post(BROKER, way, message, one.uid, one.lastId, isDeaf);
  }
  void answer(Customer& one) {
    look();
    if (user->isOffline() || !contact(one.uid)) return;
    open(one);
    const QString text = QString("答%1").arg(++answered);
    one.answers.push_back({text, texts(one.uid), one.said});
    ASSERT_TRUE(send(one.uid, text));
    look();
  }

  void open(Customer& one) {
    if (!contact(one.uid) || (&one == inChat && !isCovered)) return;
    leave();
    tell(IMEvent::SHOW_CHAT_VIEW, contact(one.uid));
    Clock::instance().advance(ChatController::LOCK_MS);
    ASSERT_TRUE(chat());
    inChat = &one;
    one.unseen = 0;
    look();
  }
  void leave() {
    if (!inChat) return;
    cover(false);
    look();
    closeChat();
    inChat = nullptr;
  }
  void cover(bool on) {
    if (!inChat || isCovered == on) return;
    look();
    on ? ViewNavigator::instance().pushView(std::make_shared<View>()) : ViewNavigator::instance().popView();
    isCovered = on;
    Clock::instance().advance(1000);
    if (!on) inChat->unseen = 0;
  }
  void restart() {
    leave();
    isDeaf = false;
    restartApp();
    Clock::instance().setManualTime(Clock::instance().now() + below(3) * DAY + below(600) * MINUTE);
    for (int words = below(6); words > 0; --words) say(somebody());
    ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    for (Customer& one : customers) one.time = 0;
  }

  // Checks the messages that have come since the last call: each is shown in the open chat or counted as unread.
  void look() {
    driver.settle();
    for (Customer& one : customers) {
      const QStringList all = texts(one.uid);
      for (qsizetype i = 0; i < all.size(); ++i) {
        if (one.known.contains(all[i]) || all[i].startsWith('>')) continue;
        const bool isAboveAnswer = !all.mid(i).filter(">").isEmpty();
        if (&one != inChat || isCovered || isAboveAnswer) ++one.unseen;
      }
      one.known = all;
      const auto partner = contact(one.uid);
      if (!partner) continue;
      EXPECT_EQ(partner->msgNum, one.unseen) << one.uid;
      const qint64 time = partner->reserve1.value().toLongLong();
      EXPECT_GE(time, one.time) << one.uid << " went down in the list";
      EXPECT_LE(time, Clock::instance().now() + 1000) << one.uid;
      one.time = time;
    }
    if (!inChat) return;
    QStringList shown = lines();
    shown.removeIf([](const QString& line) { return line.startsWith('!'); });
    EXPECT_EQ(shown, inChat->known.last(std::min(shown.size(), inChat->known.size())));
  }

  void step() {
    const int action = below(100);
    if (action < 45) return say(somebody());
    if (action < 60) return answer(somebody());
    if (action < 65) return open(somebody());
    if (action < 70) return leave();
    if (action < 74) return cover(!isCovered);
    if (action < 78) return void(isDeaf = true);
    if (action < 86) {
      look();
      breakLine();
      isDeaf = false;
      for (int words = below(8); words > 0; --words) say(somebody());
      return;
    }
    if (action < 88) return restart();
    for (int passed = 1 + below(4); passed > 0; --passed) {
      Clock::instance().advance(1000);
      look();
    }
  }

  void talk() {
    customers.clear();
    for (const quint64 uid : {quint64(LI), quint64(WANG), quint64(STRANGER)})
      customers.push_back({.uid = uid, .wrongBy = std::array{0LL, -2 * MINUTE, -7 * MINUTE, DAY}[size_t(below(4))]});
    for (Customer& one : customers)
      if (const auto partner = contact(one.uid)) one.unseen = partner->msgNum;
    for (int steps = STEPS, before = failures(); steps > 0 && failures() == before; --steps) step();
    leave();
    if (std::exchange(isDeaf, false)) breakLine();
    ASSERT_TRUE(within(60, [&] { return chatServer.mailbox.waiting(BROKER) == 0 && !user->isOffline(); }));
    seconds(3);
    look();
    for (const Customer& one : customers) compare(one);
  }
  void compare(const Customer& one) const {
    const QStringList all = texts(one.uid);
    SCOPED_TRACE(std::to_string(one.uid) + ": " + all.join(' ').toStdString());
    EXPECT_EQ(all.filter("第"), upTo(one.said));
    EXPECT_EQ(all.filter(">").size(), std::ssize(one.answers));
    for (const Answer& answer : one.answers) {
      const qsizetype at = all.indexOf(">" + answer.text);
      for (const QString& text : answer.above) EXPECT_LT(all.indexOf(text), at) << answer.text.toStdString();
      if (answer.written < one.said) {
        EXPECT_GT(all.indexOf(QString("第%1条").arg(answer.written + 1)), at) << answer.text.toStdString();
      }
    }
    if (!all.isEmpty()) {
      EXPECT_EQ(contact(one.uid)->recentChatMessage, QString(all.last()).remove('>'));
    }
  }
  static int failures() { return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count(); }

  std::mt19937 chance;
  std::vector<Customer> customers;
  Customer* inChat = nullptr;
  bool isCovered = false;
  bool isDeaf = false;  // the connection is dead, and neither side has noticed
  int answered = 0;
};

TEST_F(Order, EachTalkStandsAsItWasHeld) {
  const int talks = qEnvironmentVariableIsSet("TALKS") ? qEnvironmentVariableIntValue("TALKS") : FEW_TALKS;
  int wrong = 0;
  for (int one = 0; one < talks; ++one) {
    SCOPED_TRACE("talk " + std::to_string(one));
    chance.seed(quint32(SEED + one));
    const int before = failures();
    talk();
    if (failures() > before) ++wrong;
    ASSERT_TRUE(userTable().write("DELETE FROM msglog"));
  }
  EXPECT_EQ(wrong, 0) << "of " << talks;
  server.calls.complaints.clear();  // about more logins than usual
}

TEST_F(Order, TheReplyOfASlowPhoneStandsBelowTheOrderAfterARestart) {
  server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LI), 800);
  ASSERT_TRUE(waitFor([&] { return log(LI).size() == 1; }));
  ASSERT_TRUE(send(LI, "有合适的房子"));
  quiet();
  restartApp();
  Clock::instance().advance(30'000);
  Customer li{.uid = LI, .wrongBy = -2 * MINUTE};
  say(li);
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ASSERT_TRUE(within(10, [&] { return log(LI).size() == 3; }));
  EXPECT_TRUE(log(LI).front().msgid.startsWith("order-"));
  EXPECT_EQ(texts(LI).last(), "第1条");
}

TEST_F(Order, WhatWaitedOverNightIsListedInTheMorningAlsoWhenTheLastFetchNeverEnded) {
  server["msg.get_offline_msg"].next().hold();
  breakLine();
  ASSERT_TRUE(within(60, [&] { return server["msg.get_offline_msg"].held() > 0; }));
  restartApp();
  server["msg.get_offline_msg"].release();
  Clock::instance().setManualTime(Clock::instance().now() + DAY / 2);
  Customer li{.uid = LI};
  say(li);
  const qint64 morning = Clock::instance().now();
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  ASSERT_TRUE(within(10, [&] { return log(LI).size() == 1; }));
  EXPECT_GE(contact(LI)->reserve1.value().toLongLong(), morning - 1);
}

TEST_F(Order, WhoHasSetHisClockRightIsReadBelowWhatHeWroteBefore) {
  server["msg.get_offline_msg"].next().hold();
  quiet();
  logInAgain();
  ASSERT_TRUE(loaded());
  Customer li{.uid = LI, .wrongBy = DAY};
  say(li);
  ASSERT_TRUE(within(10, [&] { return log(LI).size() == 1; }));
  server["msg.get_offline_msg"].release();
  pass(5);
  li.wrongBy = 0;
  li.lastId = 0;
  breakLine();
  say(li);
  ASSERT_TRUE(within(60, [&] { return log(LI).size() == 2; }));
  EXPECT_EQ(texts(LI), upTo(2));
}

// If the disk is full when a message arrives, the app keeps the message in memory until the next fetch. That fetch also
// brings the server's copy, which the app would take for an older message, and place above the order. So the app must
// store the message from its memory, not the copy.
TEST_F(Order, WhatFoundNoRoomAtFirstIsTheLastWordAllTheSame) {
  server["msg.get_offline_msg"].next().hold();
  quiet();
  logInAgain();
  ASSERT_TRUE(loaded());
  server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LI), 800);
  ASSERT_TRUE(waitFor([&] { return log(LI).size() == 1; }));
  server["msg.get_offline_msg"].release();
  pass(5);
  ASSERT_TRUE(send(LI, "有合适的房子"));
  chatServer.customers.say(WANG, BROKER, "在吗？");
  pass(5);
  {
    const FullDisk disk;
    sayLive();
    pass(1);
  }
  pass(31);
  EXPECT_EQ(texts(LI).mid(1), (QStringList{">有合适的房子", "第1条"}));
  EXPECT_EQ(user->RecentContactsListData->value(0), contact(LI));
  // Clear the server's complaint about a late acknowledgement: the app acknowledges a message only when it is stored.
  server.calls.complaints.clear();
}

// A message that arrives late is inserted among the live messages. These must keep their row ids, or each late message
// would change hundreds of rows.
TEST_F(Order, AFloodOfLiveMessagesStaysWhereItIs) {
  const auto say = [](int id) {
    const QString msgid = QString::number(id), uid = QString::number(STRANGER);
    return MsglogProxy::getInstance().insert_msglog({uid, msgid, "<msg/>", false, id});
  };
  LogOrder order;
  order.startLine();
  order.setBehind(true);
  ASSERT_TRUE(userTable().together([&] {
    for (int id = 2; id < 700; ++id) {
      say(id);
      order.markLive();
    }
  }));
  const qint64 first = log(STRANGER).front().id;
  say(1);
  EXPECT_FALSE(order.sortIn(QString::number(STRANGER), "1").laterId.isEmpty());
  EXPECT_EQ(log(STRANGER).front().id, first);
  EXPECT_EQ(log(STRANGER).front().msgid, "2");
}

}  // namespace
}  // namespace velmora

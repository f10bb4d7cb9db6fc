/*
 * A parent test runs this same program again as a child process, kills it over and over while
 * messages flow both ways, and then compares the child's database with what the server saw. The
 * two processes share one temporary folder and the server's ports, passed in an environment
 * variable. The server lives in the parent, so its request log and mailbox outlast each kill. The
 * database is read only after the last child has ended.
 */
#include <QtCore/QProcess>

#include "Talk.h"
#include "msg/Msg.pb.h"

namespace velmora {
namespace {

constexpr quint64 BROKER = 26800000001, WRITER = 26900000001;

// The app in a process of its own, with a merchant who writes all the time. The other test starts it and ends it.
TEST(Survivor, DISABLED_Talks) {
  const QStringList place = qEnvironmentVariable("VELMORA_SURVIVOR").split('|');
  ASSERT_EQ(place.size(), 3);
  Settings& settings = Settings::instance();
  settings.dataFolder = place[0];
  settings.appServer = settings.webServer = settings.pictureServer = place[1];
  settings.imServer = {{"127.0.0.1", place[2].toUShort()}};
  velmora_for_android app;
  app.start();
  Framework& beans = Framework::getInstance();
  beans.bean<SQLManager>("sqlManager")->initSQL();
  const auto data = std::make_shared<UserLoginPanelData>();
  data->account = "fangchan", data->password = "velmora123", data->industryId = BaseIdentityChooseType::HOUSE;
  beans.bean<LoginManager>("loginManager")->startLogin(data);
  const auto contacts = beans.bean<UserInfoManager>("userInfoManager");
  const auto manager = beans.bean<ChatManager>("chatManager");
  for (;;) {
    // The condition never holds, so this wait ends only by its time limit; the app's own clock
    // moves by the next line.
    waitFor([] { return false; }, 2);
    Clock::instance().advance(50);
    if (const auto li = contacts->getFriend(QString::number(WRITER)))
      manager->sendMessage(MsgXMLAnalysis::createMsgXml("在的", "小陈"), li);
  }
}

TEST(Survival, WhatEitherSideHasIsThereOnceHoweverOftenTheAppIsKilled) {
  constexpr int KILLS = 10, COUNT = 400;
  QTemporaryDir folder;
  localserver::World world;
  ASSERT_TRUE(world.listen());
  Server server{world};
  std::mt19937 chance(7);
  int said = 0;
  // This makes eleven rounds: 0 to 9 are cut off in the middle, and round 10 runs until all 400
  // messages are said and the broker's mailbox is empty.
  for (int kill = 0; kill <= KILLS; ++kill) {
    QProcess app;
    QProcessEnvironment place = QProcessEnvironment::systemEnvironment();
    place.insert("VELMORA_SURVIVOR",
                 folder.path() + "|" + server.web.http.address() + "|" + QString::number(server.im.port()));
    app.setProcessEnvironment(place);
    app.setStandardOutputFile(QProcess::nullDevice());
    app.setStandardErrorFile(QProcess::nullDevice());
    app.start(QCoreApplication::applicationFilePath(),
              {"--gtest_filter=Survivor.*", "--gtest_also_run_disabled_tests"});
    // The request log grows across rounds, so the goal is relative: with 120 requests before and a
    // draw of 30, the kill comes at 170.
    const size_t before = server.im.requests.size(), more = 20 + chance() % 80;
    const bool last = kill == KILLS;
    EXPECT_TRUE(waitFor(
        [&] {
          if (said < COUNT && chance() % 4 == 0)
            server.chat.customers.say(WRITER, BROKER, QString("第%1条").arg(++said));
          return last ? said == COUNT && server.chat.mailbox.waiting(BROKER) == 0
                      : server.im.requests.size() >= before + more;
        },
        60000))
        << kill;
    // The child gets no chance to clean up. Waiting for its end keeps two children from using the
    // same folder at once.
    app.kill();
    app.waitForFinished();
  }

  Settings::instance().dataFolder = folder.path();
  SQLConnect::getInstance().initSQLConnection_Private(QString::number(BROKER));
  int received = 0;
  QHash<QString, int> sent;
  // Incoming rows must hold the numbers 1, 2, 3 and so on in this order, so a lost, doubled or
  // swapped message fails.
  for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_uid(QString::number(WRITER)))
    if (row.isrecrived)
      ++sent[row.msgid];
    else
      EXPECT_TRUE(row.content.contains(QString("第%1条").arg(++received))) << received;
  EXPECT_EQ(received, COUNT);
  int arrived = 0;
  // A request may repeat a message id after a restart, but the id must have exactly one row. A row
  // without a request is accepted.
  for (const auto& request : server.im.requests) {
    proto::msg::CMsgPBContent message;
    if (request.sub_cmd() != "send" || !message.ParseFromString(request.protocol_content())) continue;
    ++arrived;
    EXPECT_EQ(sent.value(QString::number(message.msgid())), 1) << message.msgid();
  }
  // Without this, the loop above would also pass if nothing had been sent.
  EXPECT_GT(arrived, KILLS);
  SQLConnect::getInstance().closeSQLConnect();
}

}  // namespace
}  // namespace velmora

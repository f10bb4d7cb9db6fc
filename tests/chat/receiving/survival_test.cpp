#include <sqlite3.h>

#include <QtCore/QProcess>
#include <csignal>

#include "../Talk.h"
#include "msg/Msg.pb.h"
#include "sql/proxy/ContactsProxy.h"

namespace velmora {
namespace {

constexpr quint64 BROKER = demo::BROKER.uid, LI = demo::LIN;

// Kills the process at the step with this number. Each commit is two steps: just before it, and just after.
void dieAtStep(int step) {
  static int left;
  left = step;
  static constexpr auto next = [] { return left-- == 0 ? std::raise(SIGKILL) : SQLITE_OK; };
  sqlite3* const database = SQLConnect::getInstance().sqlConnect_private().connection().getHandle();
  sqlite3_commit_hook(
      database, [](void*) { return next(); }, nullptr);
  sqlite3_wal_hook(
      database, [](void*, sqlite3*, const char*, int) { return next(); }, nullptr);
}

class Executioner : public AbstractLogicModel {
 public:
  inline static int step = 0;
  void broadcastHandle(const QString&, const Args&) override { dieAtStep(step); }
};

// Runs the app in a process of its own, with a merchant who answers unread messages. The test below starts it.
TEST(Survivor, DISABLED_Talks) {
  const QStringList place = qEnvironmentVariable("VELMORA_SURVIVOR").split('|');
  ASSERT_EQ(place.size(), 4);
  Settings& settings = Settings::instance();
  settings.dataFolder = place[0];
  settings.appServer = settings.webServer = settings.pictureServer = place[1];
  settings.imServer = {{"127.0.0.1", place[2].toUShort()}};
  velmora_for_android app;
  Executioner::step = place[3].toInt();
  Configuration document;
  document.bean<Executioner>("executioner").on(IMEvent::START_LISTENER_AND_CHECK_DATA, 0);
  document.init();
  app.start();
  Framework& beans = Framework::getInstance();
  beans.bean<SQLManager>("sqlManager")->initSQL();
  const auto data = std::make_shared<UserLoginPanelData>();
  data->account = "fangchan", data->password = "velmora123", data->industryId = BaseIdentityChooseType::HOUSE;
  beans.bean<LoginManager>("loginManager")->startLogin(data);
  const auto contacts = beans.bean<UserInfoManager>("userInfoManager");
  const auto manager = beans.bean<ChatManager>("chatManager");
  for (int answered = 0;;) {
    waitFor([] { return false; }, 2);
    // The clock stands still during the login, so that no step of it times out. Afterwards it must run, since the app
    // pauses before it fetches the next page of stored messages.
    if (!beans.bean<UserInfo>("userInfo")->isOffline()) Clock::instance().advance(50);
    const auto li = contacts->getFriend(QString::number(LI));
    if (li && std::exchange(answered, li->msgNum) != li->msgNum)
      std::ignore = manager->sendMessage(MsgXMLAnalysis::createMsgXml("在的", "小陈"), li);
  }
}

// Each time the app runs, it is killed one step later than before, until it survives a whole run. In a whole run, it
// fetches a stored message from the server, receives two live ones, and answers each.
TEST(Survival, WhatEitherSideHasIsThereOnceAtWhicheverStepTheAppIsKilled) {
  QTemporaryDir folder;
  Settings::instance().dataFolder = folder.path();
  localserver::World server;
  ASSERT_TRUE(server.listen());
  localserver::IMServer& im = server.get<localserver::IMServer>();
  localserver::ChatServer& chatServer = server.get<localserver::ChatServer>();
  int said = 0;
  const auto say = [&](qint64 time) { chatServer.customers.say(LI, BROKER, QString("第%1条").arg(++said), time); };
  const auto asked = [&](const std::string& subCmd) {
    return std::ranges::count(im.requests, subCmd, [](const auto& one) { return one.sub_cmd(); });
  };
  QSet<QString> arrived;
  int step = 0, diedLive = 0, read = 0;
  for (bool died = true; died; ++step) {
    SCOPED_TRACE(step);
    im.requests.clear();
    say(1'700'000'000);
    QProcess app;
    QProcessEnvironment place = QProcessEnvironment::systemEnvironment();
    place.insert("VELMORA_SURVIVOR",
                 QString("%1|%2|%3|%4").arg(folder.path(), server.webAddress()).arg(im.port()).arg(step));
    for (const char* const sharding : {"GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) place.remove(sharding);
    app.setProcessEnvironment(place);
    app.setStandardOutputFile(QProcess::nullDevice());
    app.setStandardErrorFile(QProcess::nullDevice());
    app.start(QCoreApplication::applicationFilePath(),
              {"--gtest_filter=Survivor.*", "--gtest_also_run_disabled_tests"});
    const auto livesUntil = [&](auto holds) {
      EXPECT_TRUE(waitFor([&] { return holds() || app.state() == QProcess::NotRunning; }));
      return app.state() != QProcess::NotRunning;
    };
    const auto allTaken = [&] { return chatServer.mailbox.waiting(BROKER) == 0; };
    if (livesUntil(allTaken)) {
      died = false;
      for (int answers = 2; !died && answers <= 3; ++answers) {
        say(0);
        died = !livesUntil([&] { return allTaken() && asked("ack") > 0 && asked("send") >= answers; });
      }
      diedLive += died;
    }
    app.kill();
    app.waitForFinished();
    ASSERT_TRUE(waitFor([&] { return im.sessions().empty(); }));

    for (const auto& request : im.requests)
      if (proto::msg::CMsgPBContent message;
          request.sub_cmd() == "send" && message.ParseFromString(request.protocol_content()))
        arrived += QString::number(message.msgid());
    SQLConnect::getInstance().initSQLConnection_Private(QString::number(BROKER));
    int received = 0;
    QSet<QString> written;
    for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_uid(QString::number(LI))) {
      if (!row.isOutgoing) {
        EXPECT_TRUE(row.content.contains(QString("第%1条").arg(++received))) << received;
        continue;
      }
      EXPECT_FALSE(written.contains(row.msgid));
      written += row.msgid;
      EXPECT_TRUE(arrived.contains(row.msgid) || row.unsent == Unsent::MESSAGE) << "it looks sent";
    }
    const auto recent = ContactsProxy::getInstance().check_contacts(1);
    EXPECT_EQ(recent.empty() ? 0 : recent[0].unread, received - std::exchange(read, received));
    ContactsProxy::getInstance().markRead(QString::number(LI));
    SQLConnect::getInstance().closeSQLConnect();
    EXPECT_GE(received, said - chatServer.mailbox.waiting(BROKER));
    EXPECT_TRUE(written.contains(arrived));
    if (HasFailure()) return;
  }
  EXPECT_GE(diedLive, 4);
}

}  // namespace
}  // namespace velmora

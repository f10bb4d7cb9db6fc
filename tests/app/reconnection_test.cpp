#include <QtNetwork/QTcpServer>

#include "Session.h"
#include "imsocket/line/ICustomSocket.h"

namespace velmora {
namespace {

// Simulates one of several addresses of the IM server. Forwards all data. After diesAt(), forwards only so many more of
// the server's messages, and fails when the next one comes.
class Door {
 public:
  // How an address fails:
  //   CLOSES: breaks its connections, and refuses new ones
  //   LIVES_ON: breaks its connections, and accepts new ones, which fail after the same number of messages
  //   FALLS_SILENT: keeps its connections, but forwards no more messages of the server
  enum Death { CLOSES, LIVES_ON, FALLS_SILENT };

  explicit Door(quint16 server) : server_(server) {
    QObject::connect(&listener_, &QTcpServer::newConnection, &listener_, [this] { accept(); });
    open();
  }
  quint16 port() const { return port_; }
  void open() {
    wordsLeft_ = -1;
    if (listener_.isListening()) return;
    EXPECT_TRUE(listener_.listen(QHostAddress::LocalHost, port_));
    port_ = listener_.serverPort();
  }
  void diesAt(int word, Death death) {
    word_ = wordsLeft_ = word;
    death_ = death;
  }
  void breakLines() {
    for (const auto& line : std::exchange(lines_, {}))
      if (line) line->abort();
  }

 private:
  void accept() {
    QTcpSocket* const client = listener_.nextPendingConnection();
    auto* const server = new QTcpSocket(client);
    lines_.append(client);
    server->connectToHost(QHostAddress::LocalHost, server_);
    QObject::connect(client, &QIODevice::readyRead, server, [=] { server->write(client->readAll()); });
    QObject::connect(server, &QIODevice::readyRead, client, [=, this] {
      const QByteArray word = server->readAll();
      if (wordsLeft_ != 0) {
        if (wordsLeft_ > 0) --wordsLeft_;
        client->write(word);
      } else if (death_ != FALLS_SILENT) {
        if (death_ == CLOSES) listener_.close();
        wordsLeft_ = word_;
        breakLines();
      }
    });
    QObject::connect(client, &QAbstractSocket::disconnected, client, &QObject::deleteLater);
    QObject::connect(server, &QAbstractSocket::disconnected, client, &QAbstractSocket::disconnectFromHost);
  }

  const quint16 server_;
  quint16 port_ = 0;
  int word_ = 0, wordsLeft_ = -1;
  Death death_ = CLOSES;
  QTcpServer listener_;
  QList<QPointer<QTcpSocket>> lines_;
};

class ThreeServers : public SessionTest {
 protected:
  ThreeServers() {
    QByteArray list = "<servers><es>";
    for (const Door& door : doors) list += "<s ip='127.0.0.1' port='" + QByteArray::number(door.port()) + "'/>";
    server.get<localserver::HttpServer>().on("/server/server_new.xml", [=](const auto&) -> localserver::HttpResponse {
      return {200, list + "</es></servers>"};
    });
  }
  // Whether the merchant is online and the main screen is open. The app must never show the merchant as online without
  // a connection.
  bool online() {
    const bool connected = IMSocket::socket().getConnected();
    EXPECT_TRUE(connected || user->status != UserInfo::ONLINE);
    EXPECT_TRUE(connected || user->isOffline());
    return !user->isOffline() && user->status == UserInfo::ONLINE && mainScreen();
  }
  void breakTheLine() {
    const int logins = asked("login");
    for (Door& door : doors) door.breakLines();
    // A new login counts, too: the merchant may be online again before the test looks.
    ASSERT_TRUE(waitFor([&] { return !online() || asked("login") > logins; }));
  }

  Door doors[3] = {Door(im.port()), Door(im.port()), Door(im.port())};
};

// Two of the three addresses fail at the same message of a login, in each of the ways that Door::Death lists. The app
// must log in through the third address.
TEST_F(ThreeServers, HeIsOnlineWithinAMinuteWheneverOneOfThemLives) {
  for (const bool isFirst : {false, true})
    for (const Door::Death death : {Door::CLOSES, Door::LIVES_ON, Door::FALLS_SILENT})
      for (int word = 0; word < 8; word += isFirst ? 2 : 1) {
        SCOPED_TRACE(testing::Message() << "first " << isFirst << ", death " << death << ", word " << word);
        ASSERT_TRUE(mainScreen() || logIn("fangchan", BaseIdentityChooseType::HOUSE));
        for (int i = 0; i < 3; ++i)
          if (i != word % 3) doors[i].diesAt(word, death);
        if (isFirst) {
          tell(IMEvent::CHANGE_USER);
          press("fangchan", BaseIdentityChooseType::HOUSE);
        } else {
          breakTheLine();
        }
        ASSERT_TRUE(within(60, [&] { return online(); }));
        EXPECT_EQ(alerts(), 0);
        // The failed addresses work again. The merchant is online already, so the app must not log in once more.
        for (Door& door : doors) door.open();
        const int logins = asked("login");
        seconds(45);
        EXPECT_TRUE(online());
        EXPECT_EQ(asked("login"), logins);
      }
}

// The servers keep the connection, but send nothing more.
TEST_F(ThreeServers, NobodyIsOnlineAtServersThatHang) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(120);
  EXPECT_TRUE(online());
  for (Door& door : doors) door.diesAt(0, Door::FALLS_SILENT);
  // The app sends an echo every half minute. It gives up the connection if nothing has arrived since the previous echo.
  // After the servers have fallen silent, this takes two echoes, or three if an answer was still on its way.
  EXPECT_TRUE(within(95, [&] { return !online(); }));
  for (Door& door : doors) door.open();
  EXPECT_TRUE(within(60, [&] { return online(); }));
}

// A login that the merchant starts by hand also ends the app's wait for a reachable server.
TEST_F(ThreeServers, WhoLogsInByHandIsNotLoggedInAgain) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  for (Door& door : doors) door.diesAt(0, Door::CLOSES);
  breakTheLine();
  seconds(45);
  for (Door& door : doors) door.open();
  im.requests.clear();
  press("fangchan", BaseIdentityChooseType::HOUSE);
  ASSERT_TRUE(waitFor([&] { return online(); }));
  seconds(45);
  EXPECT_EQ(asked("login"), 1);
}

TEST_F(ThreeServers, TheFirstOneThatIsBackIsTaken) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  for (Door& door : doors) door.diesAt(0, Door::CLOSES);
  breakTheLine();
  seconds(600);
  EXPECT_FALSE(online());
  EXPECT_TRUE(mainScreen());
  doors[1].open();
  EXPECT_TRUE(within(60, [&] { return online(); }));
}

TEST_F(SessionTest, ALoginMayTakeSevenSecondsAtEachTime) {
  for (int time = 0; time < 3; ++time) {
    SCOPED_TRACE(time);
    server["user.login"].next().hold();
    if (time < 2)
      press("fangchan", BaseIdentityChooseType::HOUSE);
    else
      for (const auto& session : im.sessions()) session->reset();
    ASSERT_TRUE(within(15, [&] { return server["user.login"].held() == 1; }));
    seconds(7);
    server["user.login"].release();
    ASSERT_TRUE(within(2, [&] { return !user->isOffline(); }));
    EXPECT_EQ(alerts(), 0);
    if (time == 0) tell(IMEvent::CHANGE_USER);
    seconds(5);
  }
}

// The login works, but another service fails. The app must keep the data that this service sent at the first login, and
// repeat the request until it succeeds.
TEST_F(SessionTest, ASideServiceThatIsDownKeepsNobodyOffline) {
  ASSERT_TRUE(logIn("zhaopin", BaseIdentityChooseType::ZP));
  const int type = bean<VipUserInfo>("vipUserInfo")->vipType;
  const auto screen = mainScreen();
  for (const char* name : {"vip.get_info", "hire.getuserinfo2"})
    for (const bool silent : {false, true}) {
      SCOPED_TRACE(testing::Message() << name << silent);
      silent ? server[name].silent() : server[name].fail();
      ASSERT_TRUE(losesLine());
      ASSERT_TRUE(within(30, [&] { return !user->isOffline(); }));
      EXPECT_EQ(mainScreen(), screen);
      EXPECT_EQ(bean<VipUserInfo>("vipUserInfo")->vipType, type);
      server[name].mend();
      const int asked = server[name].count();
      seconds(65);
      EXPECT_GT(server[name].count(), asked);
    }
}

}  // namespace
}  // namespace velmora

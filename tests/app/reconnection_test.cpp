#include <QtNetwork/QTcpServer>

#include "Session.h"
#include "imsocket/line/ICustomSocket.h"

namespace velmora {
namespace {

// One of several addresses of the IM server. It can die at any word of the server.
class Door {
 public:
  enum Death { CLOSES, LIVES_ON, FALLS_SILENT };  // what it does with the connections to come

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
  // Whatever is shown, he is not told that he is online while he is not.
  bool online() {
    const bool connected = IMSocket::socket().getConnected();
    EXPECT_TRUE(connected || user->status != UserInfo::ONLINE);
    EXPECT_TRUE(connected || user->isOffline());
    return !user->isOffline() && user->status == UserInfo::ONLINE && mainScreen();
  }
  void breakTheLine() {
    const int logins = asked("login");
    for (Door& door : doors) door.breakLines();
    // He may be back before one looks.
    ASSERT_TRUE(waitFor([&] { return !online() || asked("login") > logins; }));
  }

  Door doors[3] = {Door(im.port()), Door(im.port()), Door(im.port())};
};

// Two of them die at the same word of a login, at each try again or for good, and later are back.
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
        // Nobody watches for the dead ones any more.
        for (Door& door : doors) door.open();
        const int logins = asked("login");
        seconds(45);
        EXPECT_TRUE(online());
        EXPECT_EQ(asked("login"), logins);
      }
}

// They keep the line and say nothing more.
TEST_F(ThreeServers, NobodyIsOnlineAtServersThatHang) {
  ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
  seconds(120);
  EXPECT_TRUE(online());
  for (Door& door : doors) door.diesAt(0, Door::FALLS_SILENT);
  // A sign of life is asked for each half minute, and missed by the next; an answer that was still on its way to him
  // postpones it by one.
  EXPECT_TRUE(within(95, [&] { return !online(); }));
  for (Door& door : doors) door.open();
  EXPECT_TRUE(within(60, [&] { return online(); }));
}

// The watch for a server ends with the login, whoever asked for it.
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

// What they tell is in memory; it is asked for again until it comes.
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

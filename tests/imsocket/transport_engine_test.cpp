#include "transport_Line.h"

namespace velmora {
namespace {

using testing::ElementsAre;

QByteArray envelope(int type, const char* subCmd, quint32 seq = 0, const char* cmd = "test") {
  proto::CProtocolServerResp message;
  message.set_cmd(cmd);
  message.set_sub_cmd(subCmd);
  message.set_type(type);
  message.set_seq(seq);
  message.set_code(200000);
  return QByteArray::fromStdString(message.SerializeAsString());
}

class Engine : public Line {
 protected:
  Engine() { engine.uid = "0", engine.sourceDetail = QString(); }
  ~Engine() override { engine.uid = "0", engine.sourceDetail = QString(); }

  // Delivers a notification without a server. By default, it counts as sent right now, not as one that was stored on
  // the server while the merchant was offline (SocketDataAgent::OFFLINE).
  void notice(const char* subCmd, int dataType = SocketDataAgent::ONLINE, const char* cmd = "test") {
    PlainClient::receiveEmbedded(envelope(proto::PACK_TYPE_NOTIFY, subCmd, 0, cmd), dataType);
  }
  void pass(qint64 milliseconds) {
    Clock::instance().advance(milliseconds);
    IMSocket::pollingTimeOut();
  }

  Control& engine = Control::getInstance();
};

TEST_F(Engine, RequestsSayWhoAsks) {
  // The client refuses this request, since there is no session key before connectNow(). The request uses up no number.
  client.send("hello", nullptr);
  ASSERT_TRUE(connectNow());
  ASSERT_TRUE(talks());
  engine.uid = "18446744073709551615";
  engine.sourceDetail = "detail";
  ASSERT_TRUE(talks());
  engine.uid = "nobody";
  ASSERT_TRUE(talks());

  ASSERT_EQ(server.requests.size(), 3u);
  const auto& [first, second, third] = std::tie(server.requests[0], server.requests[1], server.requests[2]);
  EXPECT_EQ(first.cmd(), "test");
  EXPECT_EQ(first.sub_cmd(), "hello");
  EXPECT_EQ(first.version(), "1.0.0");
  EXPECT_TRUE(first.has_uid());
  EXPECT_EQ(first.uid(), 0u);
  EXPECT_EQ(first.source_type(), 7u);
  EXPECT_TRUE(first.has_protocol_content());  // present, although the message in it is empty
  EXPECT_FALSE(first.has_source_detail());
  EXPECT_EQ(second.seq(), first.seq() + 1);
  EXPECT_EQ(second.uid(), UINT64_MAX);
  EXPECT_EQ(second.source_detail(), "detail");
  EXPECT_FALSE(third.has_uid());
}

TEST_F(Engine, SendsAgainUnderNewNumbersAndThenGivesUp) {
  ASSERT_TRUE(connectNow());
  std::vector<int> codes;
  int argument = 0;
  client.send("mute",
              [&](const SocketDataAgent& agent) {
                codes.push_back(agent.code);
                argument = std::any_cast<int>(agent.args.at(0));
              },
              {.retryCount = 2, .timeOut = 5000}, {7});
  pass(5000);  // exactly the time-out: not sent again yet
  settle();
  EXPECT_EQ(server.requests.size(), 1u);
  pass(1), pass(5001);
  settle();
  ASSERT_EQ(server.requests.size(), 3u);
  const quint32 number = server.requests[0].seq();
  EXPECT_EQ(server.requests[2].seq(), number + 2);
  // An answer to the first sending is ignored once the request has been sent again.
  PlainClient::receiveEmbedded(envelope(proto::PACK_TYPE_RESP, "mute", number), SocketDataAgent::ONLINE);
  pass(4999);
  EXPECT_THAT(codes, ElementsAre());
  pass(1), pass(5000);
  EXPECT_THAT(codes, ElementsAre(SocketErrorCode::SEND_DATA_TIMEOUT));
  EXPECT_EQ(argument, 7);
}

TEST_F(Engine, AnswersTheLastSendingOnce) {
  ASSERT_TRUE(connectNow());
  std::vector<int> codes;
  const auto note = [&](const SocketDataAgent& agent) { codes.push_back(agent.code * 10 + agent.type); };
  client.send("mute", note, {.retryCount = 1, .timeOut = 1000});
  pass(1001);
  settle();
  const quint32 number = server.requests.back().seq();
  for (int i = 0; i < 2; ++i)
    PlainClient::receiveEmbedded(envelope(proto::PACK_TYPE_RESP, "mute", number), SocketDataAgent::OFFLINE);
  pass(10000);
  EXPECT_THAT(codes, ElementsAre(2000002));
}

TEST_F(Engine, WhatCannotBeReadIsAsIfItHadNeverCome) {
  ASSERT_TRUE(connectNow());
  server.onRaw("test", "garbled", [](auto&, const auto&, std::string& body) {
    body = "unreadable";
    return 200000u;
  });
  std::vector<int> codes;
  const auto note = [&](const SocketDataAgent& agent) { codes.push_back(agent.code); };
  client.send("garbled", note, {.retryCount = 1, .timeOut = 1000});
  settle();
  PlainClient::receiveEmbedded("\x08", SocketDataAgent::ONLINE);
  PlainClient::receiveEmbedded(envelope(proto::PACK_TYPE_REQ, "garbled", server.requests.back().seq()),
                               SocketDataAgent::ONLINE);
  // No client is registered for this service.
  PlainClient::receiveEmbedded(envelope(proto::PACK_TYPE_RESP, "garbled", server.requests.back().seq(), "nobody"),
                               SocketDataAgent::ONLINE);
  notice("lost", SocketDataAgent::ONLINE, "nobody");
  EXPECT_THAT(codes, ElementsAre());
  pass(1001);
  settle();
  EXPECT_EQ(server.requests.size(), 2u);
  EXPECT_EQ(server.requests[1].protocol_content(), server.requests[0].protocol_content());
  pass(1000);
  EXPECT_THAT(codes, ElementsAre(SocketErrorCode::SEND_DATA_TIMEOUT));
}

TEST_F(Engine, ALogoutDropsWhatIsInFlight) {
  ASSERT_TRUE(connectNow());
  int answers = 0;
  const auto count = [&](const SocketDataAgent&) { ++answers; };
  client.send("hello", count, {.retryCount = 3});
  client.send("mute", count);
  const quint32 last = [&] {
    settle();
    return server.requests.back().seq();
  }();
  client.send("hello", count);
  PlainClient::clearEngine();
  client.send("hello", count);  // refused, since the session key is gone
  IMSocket::keepLive();
  settle();  // the connection is open, but without a session key, keepLive() sends nothing
  EXPECT_EQ(server.keepAlives, 0);
  pass(60000);
  EXPECT_EQ(answers, 1);
  ASSERT_TRUE(connectNow());
  ASSERT_TRUE(talks());
  EXPECT_EQ(server.requests.back().seq(), last + 2);
  IMSocket::keepLive();
  settle();
  EXPECT_EQ(server.keepAlives, 1);
}

// Sending a request on a closed connection calls the listeners for SOCKET_ERROR at once. If one of them logs the user
// out, the request is dropped, and its callback must not be called.
TEST_F(Engine, ALogoutOnTheWayOutDropsTheRequestToo) {
  ASSERT_TRUE(connectNow());
  server.gone();
  ASSERT_TRUE(waitFor([&] { return !troubles.empty(); }));
  const SocketCallback logout = [](const SocketDataAgent&) { PlainClient::clearEngine(); };
  socket.addListener(SocketManage::SOCKET_ERROR, logout);
  int answers = 0;
  client.send("hello", [&](const SocketDataAgent&) { ++answers; });
  socket.removeListener(SocketManage::SOCKET_ERROR, logout);
  pass(60000);
  EXPECT_EQ(answers, 0);
}

TEST_F(Engine, TheGateHoldsNotificationsInOrder) {
  engine.uid = "1";
  IMSocket::setNotifyGate(false);
  notice("a"), notice("b", SocketDataAgent::OFFLINE), notice("c");
  EXPECT_THAT(client.notices, ElementsAre());
  // The listener closes the gate again while it handles "a". The notifications "b" and "c" were already waiting, and
  // still come through. "d" arrives only now, and has to wait.
  client.onNotice = [&] {
    if (client.notices.size() == 1) IMSocket::setNotifyGate(false), notice("d");
  };
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(client.notices, ElementsAre("a1", "b2", "c1"));
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(client.notices, ElementsAre("a1", "b2", "c1", "d1"));
}

// A server that never answers the login may send notifications for ever, and each one that waits takes memory.
TEST_F(Engine, TheGateHoldsSomeHundredNotificationsAtMost) {
  engine.uid = "1";
  IMSocket::setNotifyGate(false);
  const QByteArray text(1000, 'a');
  for (int i = 0; i < 5000; ++i) notice(text.constData());
  notice("b");
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(client.notices.size(), testing::AllOf(testing::Ge(500), testing::Lt(1500)));
  EXPECT_EQ(client.notices.back(), "b1") << "of somebody else";
}

TEST_F(Engine, TheGateGivesNobodyTheNotificationsOfAnother) {
  IMSocket::setNotifyGate(false);
  engine.loginBegins("first");
  notice("before the reply to a login that never came");
  engine.uid = "1";
  notice("first's");
  engine.loginBegins("second");
  engine.uid = "2";
  notice("second's");
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(client.notices, ElementsAre("second's1"));
}

// The next connection may belong to another user.
TEST_F(Engine, NothingIsSentAgainOnAnotherConnection) {
  ASSERT_TRUE(connectNow());
  int answers = 0;
  const auto count = [&](const SocketDataAgent&) { ++answers; };
  client.send("mute", count, {.retryCount = 1});
  client.send("mute", count);
  settle();
  ASSERT_TRUE(connectNow());
  pass(6000), pass(6000);
  settle();
  EXPECT_EQ(server.requests.size(), 2u);
  EXPECT_EQ(answers, 0);
}

// The next user's notifications may arrive before the reply to the login.
TEST_F(Engine, WhatComesBeforeTheLoginReplyIsForWhoLogsIn) {
  engine.uid = "1";
  IMSocket::setNotifyGate(false);
  ASSERT_TRUE(connectNow());
  server.onRaw("test", "login", [](localserver::IMSession& session, const auto& request, std::string&) {
    session.notify("test", "early", request);
    return 200000u;
  });
  bool in = false;
  client.send(
      "login", [&](const SocketDataAgent&) { engine.uid = "2", engine.loggedIn(), in = true; }, {}, {},
      HEADER_CMD_LOGIN);
  ASSERT_TRUE(waitFor([&] { return in; }));
  // The same user logs in again, but the account is spelled differently now. The notification that is still held back
  // must not be dropped as another user's.
  engine.loginBegins("as the server spells the account");
  IMSocket::setNotifyGate(true);
  EXPECT_THAT(client.notices, ElementsAre("early1"));
}

TEST_F(Engine, TracesNameTheRequestAndNothingSecret) {
  QStringList lines;
  const SocketCallback read = [&](const SocketDataAgent& agent) { lines.append(*agent.as<QString>()); };
  IMSocket::debug().addListener(Debug::DEBUG, read);
  ASSERT_TRUE(connectNow());
  ASSERT_TRUE(talks());
  IMSocket::debug().removeListener(Debug::DEBUG, read);
  EXPECT_THAT(lines, ElementsAre("IMSocket Debug::Init Socket", "IMSocket Debug::HandShake 1",
                                 "IMSocket Debug::HandShake 2", "IMSocket Debug::HandShake 3",
                                 "IMSocket Debug::HandShake 4", "IMSocket Debug::Send(test:hellosendType:2flag:5)",
                                 "IMSocket Debug::Receive(test:hello) Code::200000"));
}

struct Hearer : CallbackOwner {
  void hear(const SocketDataAgent&) { ++heard; }
  int heard = 0;
};

TEST(Listeners, StandOnceAndLeaveDuringACall) {
  SocketListener list;
  Hearer hearer;
  SocketCallback once;
  once = [&](const SocketDataAgent&) { list.removeListener("name", once); };
  list.addListener("name", once);
  list.addListener("name", {&hearer, &Hearer::hear});
  list.addListener("name", {&hearer, &Hearer::hear});
  list.dispatch("name", {});
  EXPECT_EQ(hearer.heard, 1);
  EXPECT_TRUE(list.hasListener("name"));
  list.removeListener("name", {&hearer, &Hearer::hear});
  EXPECT_FALSE(list.hasListener("name"));
}

// A new object may have the address of a destroyed one.
TEST(Listeners, TellAnObjectFromItsPredecessor) {
  SocketListener list;
  std::optional<Hearer> hearer(std::in_place);
  list.addListener("name", {&*hearer, &Hearer::hear});
  hearer.reset();
  EXPECT_FALSE(list.hasListener("name"));
  hearer.emplace();
  list.addListener("name", {&*hearer, &Hearer::hear});
  list.dispatch("name", {});
  EXPECT_EQ(hearer->heard, 1);
}

}  // namespace
}  // namespace velmora

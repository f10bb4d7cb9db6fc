/*
 * Runs a real client socket against a local server object and checks what reaches the callbacks
 * when the connection is slow, flooded, broken or misused. The server's frames pass through
 * `server.temper.spoil`, whose return value goes out in place of the frame; an empty array sends
 * nothing. The outcome of connecting lands in `connectCodes`, and what listeners hear about the
 * connection lands in `troubles`. A disturbance has to be set before the frames it should hit, and
 * taken away before a test connects again to show that the client has recovered.
 */
#include "imsocket/user/IUser.h"
#include "localserver/people/UserService.h"
#include "transport_Line.h"

namespace velmora {
namespace {

using localserver::IMSession;
using testing::ElementsAre;

// Returns a function that applies `change` to the server's frames of one step: 2 and 4 belong to the handshake, 5 comes
// after it.
auto inStep(char step, std::function<void(QByteArray&)> change) {
  // The frame is taken by value, so `change` edits a copy, and the return value is what counts.
  return [step, change](IMSession&, QByteArray frame) {
    // Byte 16 of the 48-byte header holds the step. Frames of other steps pass unchanged, so one
    // rule can stay in place during a whole connection.
    if (frame[16] == step) change(frame);
    return frame;
  };
}

TEST_F(Line, AgreesOnAKeyOfEveryLength) {
  for (const int length : {16, 24, 32}) {
    // The length has to be set before connecting, because the key is agreed on in the handshake.
    server.temper.keyLength = length;
    ASSERT_TRUE(connectNow());
    EXPECT_TRUE(talks());
    // A key of 24 bytes is kept as 32, so only 16 keeps a size of its own.
    EXPECT_EQ(Control::getInstance().getEncryptKey().size(), length == 16 ? 16 : 32);
  }
}

TEST_F(Line, ReadsBytesThatComeOneByOne) {
  world.get<localserver::UserService>();
  // Set before connecting, so the handshake also arrives in single bytes, not just the login
  // reply.
  server.temper.oneByOne = true;
  ASSERT_TRUE(connectNow());
  UserLoginReq item;
  item.account = "fangchan";
  item.passwd = "velmora123";
  int code = 0;
  IMSocket::user().login(item, [&](const SocketDataAgent& agent) { code = agent.code; });
  EXPECT_TRUE(waitFor([&] { return code != 0; }));
  EXPECT_EQ(code, SocketErrorCode::SUCCESS);
  // `Control` is a singleton and outlives this test. Without the reset, later tests would start
  // with the id of the user who logged in here.
  Control::getInstance().uid = "0";
}

TEST_F(Line, ReadsFramesThatComeInOneWrite) {
  // Both notifications are sent before the handler returns, so they precede the reply on the wire.
  server.onRaw("test", "twice", [](IMSession& session, const auto& request, std::string& body) {
    session.notify("test", "first", request);
    session.notify("test", "second", request);
    body = "third";
    return 200000u;
  });
  ASSERT_TRUE(connectNow());
  int noticesBefore = 0;
  // Counts the notices at the moment of the reply. If the reply overtook them, the count would
  // stay 0 and the wait below would fail.
  client.send("twice", [&](const SocketDataAgent&) { noticesBefore = int(client.notices.size()); });
  EXPECT_TRUE(waitFor([&] { return noticesBefore > 0; }));
  // An entry is the sub-command followed by the data type, so "first1" is "first" received as
  // ONLINE.
  EXPECT_THAT(client.notices, ElementsAre("first1", "second1"));
}

TEST_F(Line, AFloodLeavesTheWindowItsTurns) {
  // 30 waves of 200 make 6000 notifications.
  constexpr int WAVES = 30, EACH = 200;
  IMSession* sender = nullptr;
  // Keeps the session, so that the test can send from outside a handler, between two turns of the
  // event loop.
  server.onRaw("test", "listen", [&](IMSession& session, const auto&, std::string&) {
    sender = &session;
    return 200000u;
  });
  ASSERT_TRUE(connectNow());
  client.send("listen", [](const SocketDataAgent&) {});
  ASSERT_TRUE(waitFor([&] { return sender != nullptr; }));

  // For WAVES turns of the event loop, more notifications arrive than the client reads in a turn.
  int waves = 0;
  qsizetype mostInATurn = 0;
  while (client.notices.size() < WAVES * EACH) {
    // After the first 30 turns nothing new is sent, and the remaining turns only drain what has
    // piled up.
    if (waves++ < WAVES)
      for (int i = 0; i < EACH; ++i) sender->notify("test", "flood", proto::CProtocolClientReq());
    const qsizetype before = client.notices.size();
    QCoreApplication::processEvents();
    mostInATurn = std::max(mostInATurn, client.notices.size() - before);
    // Ends the loop if the connection is lost, since the count could then never reach 6000.
    ASSERT_TRUE(socket.getConnected());
  }
  EXPECT_LE(mostInATurn, EACH);
}

// The server's last message, such as the reason why it closes the connection, may come behind many others.
TEST_F(Line, WhatCameBeforeTheGoodbyeIsHeard) {
  constexpr int COUNT = 300;
  server.onRaw("test", "burst", [&](IMSession& session, const auto& request, std::string&) {
    QByteArray together;
    // Holds back the first 299 frames and releases everything with the 300th, so that one large
    // write is followed directly by the close. The comparison of sizes relies on the frames being
    // equally long.
    server.temper.spoil = [&](IMSession&, const QByteArray& frame) {
      together += frame;
      return client.notices.isEmpty() && together.size() == frame.size() * COUNT ? together : QByteArray();
    };
    for (int i = 0; i < COUNT; ++i) session.notify("test", "notice", request);
    session.close();
    // The session has just been closed, so no reply is to follow.
    return localserver::IMServer::NO_ANSWER;
  });
  ASSERT_TRUE(connectNow());
  client.send("burst", nullptr);
  ASSERT_TRUE(waitFor([&] { return !troubles.empty(); }));
  // The wait ended with the report of the close. A client that reported it before reading what had
  // already arrived would have fewer than 300 notices here.
  EXPECT_EQ(client.notices.size(), COUNT);
  EXPECT_THAT(troubles, ElementsAre(SocketErrorCode::SOCKET_CLOSE));
}

TEST_F(Line, NonsenseEndsTheConnectionAndTheNextOneWorks) {
  // Bytes 28 to 31 hold the last of the three lengths in the header, set here to INT_MAX and to
  // -1. Byte 4 belongs to a word that is the same in every header the client writes.
  const std::function<void(QByteArray&)> nonsense[] = {
      [](QByteArray& frame) { frame.replace(28, 4, QByteArray::fromHex("7FFFFFFF")); },
      [](QByteArray& frame) { frame.replace(28, 4, QByteArray::fromHex("FFFFFFFF")); },
      [](QByteArray& frame) { frame[4] = 'x'; },
  };
  for (const auto& change : nonsense)
    for (const char step : {2, 5}) {  // in the middle of the handshake, and after it
      server.temper.spoil = inStep(step, change);
      troubles.clear();
      start();
      // Frames of step 5 need a finished handshake and something to answer, which is why an echo
      // is sent only after the connect callback has run.
      if (step == 5) {
        ASSERT_TRUE(waitFor([&] { return !connectCodes.empty(); }));
        IMSocket::echo();
      }
      ASSERT_TRUE(waitFor([&] { return !troubles.empty(); }));
      EXPECT_THAT(troubles, ElementsAre(SocketErrorCode::SOCKET_CLOSE));
      // Nonsense in step 2 is told to the listeners alone, and the connect callback stays silent.
      // In step 5, the one code is from the connecting that had already succeeded.
      EXPECT_EQ(connectCodes.size(), step == 5 ? 1u : 0u);
      EXPECT_FALSE(socket.getConnected());
      // Otherwise the handshake of the next connection would be spoiled too.
      server.temper.spoil = nullptr;
      ASSERT_TRUE(connectNow());
      EXPECT_TRUE(talks());
    }
}

TEST_F(Line, HalfAFrameAndSilenceEndsInATimeOut) {
  ASSERT_TRUE(connectNow());
  // 60 bytes are the whole header of 48 and 12 bytes of the body, so the client goes on waiting
  // for the rest.
  server.temper.spoil = [](IMSession&, const QByteArray& frame) { return frame.left(60); };
  int code = 0;
  client.send("hello", [&](const SocketDataAgent& agent) { code = agent.code; });
  EXPECT_FALSE(waitFor([&] { return code != 0; }, 100));
  // The clock is moved by hand and the check for time-outs is called directly, so the test need
  // not wait five seconds.
  Clock::instance().advance(5000);
  IMSocket::pollingTimeOut();
  EXPECT_EQ(code, SocketErrorCode::SEND_DATA_TIMEOUT);
  server.temper.spoil = nullptr;
  // The 12 bytes of the unfinished body must not survive into this connection, or its first frame
  // would be taken for their continuation.
  ASSERT_TRUE(connectNow());
  EXPECT_TRUE(talks());
}

TEST_F(Line, AResetInTheHandshakeGoesToWhoConnects) {
  server.temper.spoil = [](IMSession& session, const QByteArray&) {
    session.reset();
    return QByteArray();
  };
  start();
  ASSERT_TRUE(waitFor([&] { return !connectCodes.empty(); }));
  // As long as connecting is unfinished, a reset is the answer to whoever connects, and listeners
  // hear nothing.
  EXPECT_THAT(connectCodes, ElementsAre(SocketErrorCode::SOCKET_CLOSE));
  EXPECT_THAT(troubles, ElementsAre());
  server.temper.spoil = nullptr;
  ASSERT_TRUE(connectNow());
  EXPECT_TRUE(talks());
}

TEST_F(Line, NobodyListensAtThatPort) {
  server.gone();
  start();
  ASSERT_TRUE(waitFor([&] { return !connectCodes.empty(); }));
  // No connection was ever made, hence FAILURE and not the SOCKET_CLOSE of a connection that
  // breaks.
  EXPECT_THAT(connectCodes, ElementsAre(SocketErrorCode::FAILURE));
  ASSERT_TRUE(server.listen());
  EXPECT_TRUE(connectNow());
}

TEST_F(Line, ClosingAfterTheHandshakeIsToldToListeners) {
  ASSERT_TRUE(connectNow());
  server.gone();
  ASSERT_TRUE(waitFor([&] { return !troubles.empty(); }));
  // The close does not call the connect callback a second time.
  EXPECT_EQ(connectCodes.size(), 1u);
  IMSocket::echo();  // not connected: writes nothing, and reports the closed connection again
  EXPECT_THAT(troubles, ElementsAre(SocketErrorCode::SOCKET_CLOSE, SocketErrorCode::SOCKET_CLOSE));
}

TEST_F(Line, KeysThatCannotBe) {
  // A case holds the step to spoil, the change, and the codes expected from connecting. Offset 48
  // is the first byte behind the header, so `48 + 3` is the fourth byte of the body.
  const std::tuple<char, std::function<void(QByteArray&)>, std::vector<int>> cases[] = {
      // `frame[17] = 2` stands for a way of exchanging keys that the client does not support. If it comes in step 2,
      // the client sends nothing more; if it comes in step 4, connecting fails.
      {2, [](QByteArray& frame) { frame[17] = 2; }, {}},
      {2, [](QByteArray& frame) { frame[48 + 7] = 9; }, {}},  // the key part would extend beyond the body
      {4, [](QByteArray& frame) { frame[17] = 2; }, {SocketErrorCode::FAILURE}},
      {4, [](QByteArray& frame) { frame[48 + 3] = 15; }, {SocketErrorCode::FAILURE}},
      {4, [](QByteArray& frame) { frame[48 + 3] = 17; }, {SocketErrorCode::FAILURE}},
      {4, [](QByteArray& frame) { frame[48] = char(0x80); }, {SocketErrorCode::FAILURE}},
  };
  for (const auto& [step, change, codes] : cases) {
    server.temper.spoil = inStep(step, change);
    start();
    // Where silence is expected, the wait is bound to run out, so it is short and its result is
    // not checked.
    waitFor([&] { return !connectCodes.empty(); }, codes.empty() ? 50 : 60000);
    EXPECT_EQ(connectCodes, codes);
    // The client does not hang up by itself after a bad key.
    EXPECT_TRUE(socket.getConnected());
  }
}

TEST_F(Line, TheServerShowsAWrongKeyPartTheDoor) {
  socket.init(ClientType::CLIENT_TYPE_MOBILE);
  socket.connect({"127.0.0.1", server.port(), "xyz"}, {this, &Line::onConnect});
  ASSERT_TRUE(waitFor([&] { return !connectCodes.empty(); }));
  EXPECT_THAT(connectCodes, ElementsAre(SocketErrorCode::SOCKET_CLOSE));
}

TEST_F(Line, FramesThatSayNothingToUsAreSkipped) {
  ASSERT_TRUE(connectNow());
  // Bytes 16, 18 and 19 get values that no usable frame has: the server's steps are 2, 4 and 5,
  // and byte 18 is 1 or 2 in headers the client writes.
  const std::pair<int, char> flags[] = {{16, 0}, {16, 3}, {16, 9}, {18, 7}, {19, 2}};
  for (const auto& [offset, value] : flags) {
    server.temper.spoil = [offset = offset, value = value](IMSession&, QByteArray frame) {
      frame[offset] = value;
      return frame;
    };
    server.notify(0, "test", "lost", proto::CProtocolClientReq());
  }
  server.temper.spoil = nullptr;
  // Frames arrive in order. Once this reply is there, the five notifications before it have been
  // read, so an empty list means skipped and not late.
  EXPECT_TRUE(talks());
  EXPECT_THAT(client.notices, ElementsAre());
  EXPECT_THAT(troubles, ElementsAre());
}

TEST_F(Line, AnEchoIsToldLikeTrouble) {
  ASSERT_TRUE(connectNow());
  settle();
  EXPECT_THAT(troubles, ElementsAre(SocketErrorCode::SOCKET_ECHO_TEST));
  EXPECT_TRUE(talks());
}

TEST_F(Line, QuickConnectGoesOnWithTheLastKey) {
  ASSERT_TRUE(connectNow());
  server.onRaw("test", "again", [](IMSession& session, const auto& request, std::string&) {
    // The key is wrapped twice: the request's content is itself a message, whose content is the
    // key.
    proto::CProtocolClientReq message;
    return message.ParseFromString(request.protocol_content()) && session.resume(message.protocol_content()) ? 200000u
                                                                                                             : 400000u;
  });
  socket.init(ClientType::CLIENT_TYPE_MOBILE);
  socket.quickConnect({"127.0.0.1", server.port()}, {this, &Line::onConnect});
  // The first code came from connectNow(), the second is for the quick connection.
  ASSERT_TRUE(waitFor([&] { return connectCodes.size() == 2; }));
  EXPECT_EQ(connectCodes.back(), SocketErrorCode::SUCCESS);

  // The new session knows no key until resume() has taken the one the client still holds from the
  // last handshake.
  const auto proof = std::make_shared<proto::CProtocolClientReq>();
  proof->set_protocol_content(Control::getInstance().getEncryptKey().toStdString());
  int code = 0;
  PlainClient::request(
      "test", "again", {}, proof, [&](const SocketDataAgent& agent) { code = agent.code; }, {},
      HEADER_CMD_QUICK_CONNECT, false);
  EXPECT_TRUE(waitFor([&] { return code == SocketErrorCode::SUCCESS; }));
  EXPECT_TRUE(talks());
}

TEST_F(Line, HandlersMayTearTheLineDown) {
  const std::function<void()> actions[] = {
      [&] { socket.closeSocket(); },
      [&] { PlainClient::clearEngine(); },
      [&] { socket.init(ClientType::CLIENT_TYPE_MOBILE); },
      [&] { start(); },
      [&] { client.send("hello", [](const SocketDataAgent&) {}); },
      [&] { IMSocket::setNotifyGate(false), IMSocket::setNotifyGate(true); },
      [&] { throw std::runtime_error("oops"); },
  };
  server.onRaw("test", "burst", [](IMSession& session, const auto& request, std::string&) {
    for (int i = 0; i < 3; ++i) session.notify("test", "notice", request);
    return 200000u;
  });
  const LogLines quiet;
  for (const auto& action : actions) {
    // Run the action in four callbacks: for a notification with more frames behind it, for a reply, for a time-out, and
    // for the answer to an echo.
    ASSERT_TRUE(connectNow());
    int done = 0;
    // Counts before acting, because the action may throw.
    client.onNotice = [&] { ++done, action(); };
    client.send("burst", nullptr);
    EXPECT_TRUE(waitFor([&] { return done > 0; }));
    // Otherwise the action would run again for notices on the next connections.
    client.onNotice = nullptr;

    ASSERT_TRUE(connectNow());
    client.send("hello", [&](const SocketDataAgent&) { ++done, action(); });
    // The notifications have already raised `done`, so the wait needs the count from before the
    // reply.
    const int before = done;
    EXPECT_TRUE(waitFor([&] { return done > before; }));

    ASSERT_TRUE(connectNow());
    int timedOut = 0;
    for (int i = 0; i < 3; ++i) client.send("mute", [&](const SocketDataAgent&) { ++timedOut, action(); });
    Clock::instance().advance(5000);
    IMSocket::pollingTimeOut();
    // The first callback may drop the other two requests, for example with clearEngine(), so one
    // call is enough.
    EXPECT_GE(timedOut, 1);

    ASSERT_TRUE(connectNow());
    bool told = false;
    // Some actions can cause another report to the same listener. Acting just once prevents
    // endless recursion.
    const SocketCallback once = [&](const SocketDataAgent&) {
      if (!std::exchange(told, true)) action();
    };
    socket.addListener(SocketManage::SOCKET_ERROR, once);
    IMSocket::echo();
    EXPECT_TRUE(waitFor([&] { return told; }));
    // The listener refers to `told`, which ends with this round of the loop.
    socket.removeListener(SocketManage::SOCKET_ERROR, once);
  }
  ASSERT_TRUE(connectNow());
  EXPECT_TRUE(talks());
}

}  // namespace
}  // namespace velmora

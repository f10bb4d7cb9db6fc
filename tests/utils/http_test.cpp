/*
 * Checks how sendHttp deals with slow, broken, endless and missing answers over real local
 * sockets. The fixture keeps the running call and stores its reply, while the server side is
 * either Mouth, which writes raw bytes, or the fuller HttpServer with its World of faults. Two
 * kinds of time are involved: waitFor lets sockets really exchange data, and Clock::advance moves
 * the time limits without waiting. A test therefore waits for bytes to arrive before it advances
 * the clock.
 */
#include <gtest/gtest.h>

#include <QtNetwork/QTcpServer>
#include <QtNetwork/QTcpSocket>

#include "localserver/web/HttpServer.h"
#include "runtime/Http.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

// A server that sends exactly what a test tells it to, piece by piece.
struct Mouth {
  Mouth() {
    // No port is given, so the system picks a free one and address() asks for it.
    server.listen(QHostAddress::LocalHost);
    // Always points to the latest connection; earlier sockets stay owned by the server.
    QObject::connect(&server, &QTcpServer::newConnection, &server, [this] { socket = server.nextPendingConnection(); });
  }
  QUrl address() const { return QUrl(QString("http://127.0.0.1:%1/").arg(server.serverPort())); }
  // The bytes are not read here, so a second call succeeds at once on the same socket. To wait for
  // another connection, a test first sets socket to nullptr.
  bool asked() {
    return waitFor([&] { return socket && socket->bytesAvailable() > 0; });
  }
  void say(const QByteArray& text) {
    socket->write(text);
    socket->flush();
  }

  QTcpServer server;
  QTcpSocket* socket = nullptr;
};

struct Http : testing::Test {
  // The previous reply is not cleared, so a test that asks repeatedly and waits with answered()
  // must reset it first, or it sees the old one.
  void ask(const HttpRequest& request) {
    call = sendHttp(request, [this](const HttpReply& told) { reply = told; });
  }
  bool answered() {
    return waitFor([&] { return reply.has_value(); });
  }

  Mouth mouth;
  Subscription call;
  std::optional<HttpReply> reply;
};

TEST_F(Http, SlowIsNotSilent) {
  ask({.url = mouth.address()});
  ASSERT_TRUE(mouth.asked());
  mouth.say("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\n");
  // Sixty seconds pass in total, but never more than 20 without new bytes, and 30 of the 40
  // promised bytes arrive. The 10 seconds after the loop make the silence 30 seconds, which ends
  // the request.
  for (int piece = 0; piece < 3; ++piece) {
    mouth.say("0123456789");
    waitFor([] { return false; }, 20);  // until the piece has arrived
    Clock::instance().advance(20'000);
  }
  EXPECT_FALSE(reply.has_value()) << "it goes on";
  Clock::instance().advance(10'000);
  ASSERT_TRUE(reply.has_value());
  EXPECT_EQ(reply->failure, HttpReply::TIMEOUT);
}

TEST_F(Http, AByteNowAndThenDoesNotRenewTheTimeOfAll) {
  ask({.url = mouth.address(), .longestMs = 60'000, .lane = Lane::STRANGERS});
  ASSERT_TRUE(mouth.asked());
  mouth.say("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\n");
  // Each byte comes after only 12 seconds, so silence never ends the request. The fifth step
  // reaches 5 * 12 = 60 seconds, the longestMs limit, with the answer still incomplete.
  for (int piece = 0; piece < 5; ++piece) {
    EXPECT_FALSE(reply.has_value());
    mouth.say("a");
    waitFor([] { return false; }, 20);
    Clock::instance().advance(12'000);
  }
  ASSERT_TRUE(reply.has_value());
  EXPECT_EQ(reply->failure, HttpReply::TIMEOUT);
}

// An order is not sent again automatically if the connection breaks after the server has received it.
TEST_F(Http, AnOrderIsPlacedOnce) {
  localserver::World world{{.bare = true}};
  localserver::HttpServer& server = world.get<localserver::HttpServer>();
  server.listen();
  QList<qsizetype> orders;
  QByteArray method = "POST", body(1'000'000, 'x');
  server.onRequest = [&](const localserver::HttpRequest& request) { orders += request.body.size(); };
  server.on("/", [](const auto&) { return localserver::HttpResponse{200, "ok"}; });
  // Sends one order and checks that the server got it exactly once, whether or not an answer came
  // back. The result tells whether the client saw success.
  const auto order = [&] {
    reply.reset();
    orders.clear();
    ask({.url = QUrl(server.address() + "/order"), .method = method, .body = body});
    EXPECT_TRUE(answered());
    // For the empty body this expects one entry of size 0, not an empty list.
    EXPECT_EQ(orders, QList<qsizetype>{body.size()}) << method.data();
    return reply->ok();
  };
  for (const bool isEmpty : {false, true}) {
    // The comma joins both changes under the if: the second round is a GET without a body, which
    // is not repeated either, since onlyReads is not set.
    if (isEmpty) method = "GET", body.clear();
    EXPECT_TRUE(order());
    world["/"].hangUp();
    EXPECT_FALSE(order());
    EXPECT_FALSE(order());
    world["/"].mend();
    EXPECT_TRUE(order());
    // Reopening on the same port keeps the address but kills the connections the client had kept,
    // so the next order needs a new one.
    const quint16 port = server.port();
    server.close();
    server.listen(port);
    waitFor([] { return false; }, 20);
    EXPECT_TRUE(order()) << "over a new line";
  }
}

TEST_F(Http, WhatOnlyReadsSurvivesABrokenLine) {
  for (const bool isBrokenAgain : {false, true}) {
    reply.reset();
    ask({.url = mouth.address(), .onlyReads = true});
    ASSERT_TRUE(mouth.asked());
    // Taking the pointer out before aborting makes the next asked() wait for the repeated request
    // instead of looking at the dead socket.
    std::exchange(mouth.socket, nullptr)->abort();
    ASSERT_TRUE(mouth.asked()) << "it goes once more";
    if (!isBrokenAgain) mouth.say("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    // Data already written is still sent before the socket closes, so the good round gets its
    // answer. In the other round this is the second break, which has to end in a failure.
    std::exchange(mouth.socket, nullptr)->disconnectFromHost();
    ASSERT_TRUE(answered()) << "and no more than that";
    EXPECT_EQ(reply->ok(), !isBrokenAgain);
  }
}

// After the device has slept, all connections that were kept open are dead, which shows only when one is used.
TEST_F(Http, WhatGoesOnceMoreTakesANewLine) {
  QList<QTcpSocket*> lines;
  // Mouth connected its own slot first, and slots run in that order, so mouth.socket is already
  // the new connection here.
  QObject::connect(&mouth.server, &QTcpServer::newConnection, &mouth.server, [&] { lines += mouth.socket; });
  int answers = 0;
  std::vector<Subscription> calls;
  // Two requests at the same time force two connections, so that a second dead one is waiting when
  // the first fails.
  for (int i = 0; i < 2; ++i)
    calls.push_back(sendHttp({.url = mouth.address()}, [&](const HttpReply& told) { answers += told.ok(); }));
  const auto isAsked = [](const QTcpSocket* line) { return line->bytesAvailable() > 0; };
  ASSERT_TRUE(waitFor([&] { return lines.size() == 2 && std::ranges::all_of(lines, isAsked); }));
  for (QTcpSocket* const line : lines) {
    line->readAll();
    line->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    // From now on each line breaks as soon as it is used again. Repeating the request on the other
    // old line would fail too, so only a new line can succeed.
    QObject::connect(line, &QTcpSocket::readyRead, line, &QTcpSocket::abort);
  }
  ASSERT_TRUE(waitFor([&] { return answers == 2; }));

  ask({.url = mouth.address(), .method = "POST", .body = "md5=1", .onlyReads = true});
  // Qt 6.8 also opens a connection on which it sends nothing.
  ASSERT_TRUE(waitFor([&] { return reply || (lines.size() > 2 && isAsked(lines.back())); }));
  ASSERT_FALSE(reply) << "the server is well";
  // The repeated request must carry its whole body again.
  EXPECT_TRUE(mouth.socket->readAll().endsWith("md5=1"));
  mouth.say("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  ASSERT_TRUE(answered());
  EXPECT_TRUE(reply->ok());
}

// The app has only a few connections to a host at a time, so a request that has timed out must free its connection.
TEST_F(Http, RequestsThatTimedOutFreeTheirLines) {
  localserver::World world({.bare = true});
  localserver::HttpServer& server = world.get<localserver::HttpServer>();
  server.listen();
  server.on("/page", [](const auto&) { return localserver::HttpResponse{200, "ok"}; });
  world["/page"].silent();
  for (int asked = 1; asked <= 8; ++asked) {
    ask({.url = QUrl(server.address() + "/page"), .timeoutMs = 1000});
    // Each request has to reach the server although all those before it were never answered; a
    // connection still held by a timed-out request would eventually block this.
    ASSERT_TRUE(waitFor([&] { return world["/page"].count() == asked; })) << asked;
    Clock::instance().advance(1000);
  }
  EXPECT_TRUE(waitFor([&] { return server.waiting() == 0; }));
}

TEST_F(Http, AnAnswerWithoutEndIsBrokenOff) {
  ask({.url = mouth.address(), .maxBytes = 1000});
  ASSERT_TRUE(mouth.asked());
  // Without a Content-Length the client cannot know the end in advance. The clock stands still, so
  // only the limit of 1000 bytes can stop it, reported as IO and not as TIMEOUT.
  mouth.say("HTTP/1.1 200 OK\r\n\r\n" + QByteArray(2000, 'x'));
  ASSERT_TRUE(answered());
  EXPECT_EQ(reply->failure, HttpReply::IO);
}

}  // namespace
}  // namespace velmora

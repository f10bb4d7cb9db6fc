#pragma once

#include <gmock/gmock.h>

#include "imsocket/ClientType.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/ServiceClient.h"
#include "imsocket/line/Debug.h"
#include "localserver/Demo.h"
#include "localserver/line/IMServer.h"
#include "test_support/Support.h"

namespace velmora {

namespace demo = localserver::demo;

// A service client that decodes nothing: callers receive the body as text, and notifications go into a list.
class PlainClient : public ServiceClient, public IReceiver {
 public:
  using ServiceClient::clearEngine;
  using ServiceClient::receiveEmbedded;
  using ServiceClient::request;

  explicit PlainClient(const std::string& cmd) : cmd_(cmd) { Control::getInstance().registerIReceiveChild(cmd, *this); }

  void send(const std::string& subCmd, const SocketCallback& callBack, ServerReqBase item = {},
            std::vector<std::any> args = {}, int sendType = HEADER_CMD_COMMON) {
    request(cmd_, subCmd, item, std::make_shared<proto::CProtocolClientReq>(), callBack, std::move(args), sendType);
  }

  bool receive(const ReqContextItem& item) override {
    const std::string& body = item.response().protocol_content();
    if (body == "unreadable") return false;
    SocketDataAgent agent;
    agent.code = int(item.response().code());
    agent.type = item.dataType;
    agent.content = QString::fromStdString(body);
    agent.args = item.args;
    if (item.callBack) item.callBack(agent);
    if (!item.callBack) notices.push_back(QString::fromStdString(item.subCmd) + QString::number(item.dataType));
    if (!item.callBack && onNotice) onNotice();
    return true;
  }

  QStringList notices;  // one text for each notification: its sub-command and data type, such as "early1"
  std::function<void()> onNotice;

 private:
  std::string cmd_;
};

// Base of the tests on the connection between the app's IM client and a local server.
class Line : public testing::Test, public CallbackOwner {
 public:
  explicit Line(const localserver::World::Options& options = {.bare = true}) : world(options) {
    EXPECT_TRUE(server.listen());
    server.onRaw("test", "hello", [](auto&, const auto&, std::string& body) {
      body = "world";
      return quint32(SocketErrorCode::SUCCESS);
    });
    server.onRaw("test", "mute", [](auto&, const auto&, std::string&) { return localserver::IMServer::NO_ANSWER; });
    socket.addListener(SocketManage::SOCKET_ERROR, {this, &Line::onTrouble});
  }
  ~Line() override {
    socket.removeListener(SocketManage::SOCKET_ERROR, {this, &Line::onTrouble});
    PlainClient::clearEngine();
    socket.closeSocket();
    IMSocket::setNotifyGate(true);
  }

  void start() {
    connectCodes.clear();
    socket.init(ClientType::CLIENT_TYPE_MOBILE);
    socket.connect({"127.0.0.1", server.port()}, {this, &Line::onConnect});
  }
  // Connects, and waits until the session key has been exchanged, but does not log in. Returns whether that has worked.
  bool connectNow() {
    start();
    return waitFor([&] { return !connectCodes.empty(); }) && connectCodes == std::vector{int(SocketErrorCode::SUCCESS)};
  }
  // Whether a request gets through and back.
  bool talks() {
    QString answer;
    client.send("hello", [&](const SocketDataAgent& agent) { answer = *agent.as<QString>(); });
    return waitFor([&] { return !answer.isEmpty(); }) && answer == "world";
  }
  // Waits until everything on the way has arrived: the server answers an echo after all that came before it.
  void settle() {
    const auto echoes = std::count(troubles.begin(), troubles.end(), SocketErrorCode::SOCKET_ECHO_TEST);
    IMSocket::echo();
    EXPECT_TRUE(waitFor(
        [&] { return std::count(troubles.begin(), troubles.end(), SocketErrorCode::SOCKET_ECHO_TEST) > echoes; }));
  }

  void onConnect(const SocketDataAgent& agent) { connectCodes.push_back(agent.code); }
  void onTrouble(const SocketDataAgent& agent) { troubles.push_back(agent.code); }

  localserver::World world;
  localserver::IMServer& server = world.get<localserver::IMServer>();
  ICustomSocket& socket = IMSocket::socket();
  PlainClient client{"test"};
  std::vector<int> connectCodes, troubles;
};

}  // namespace velmora

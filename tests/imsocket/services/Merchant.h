#pragma once

#include "../transport_Line.h"
#include "imsocket/client/Service.h"
#include "imsocket/user/IUser.h"

namespace velmora {

// Base of the tests in which a merchant uses the app's IM client against the whole local server.
class MerchantOnTheLine : public Line {
 protected:
  static constexpr int OK = SocketErrorCode::SUCCESS;

  MerchantOnTheLine() : Line(localserver::World::Options()) {}
  ~MerchantOnTheLine() override { Control::getInstance().uid = "0"; }

  void login(const char* account) {
    if (!socket.getConnected()) connectNow();
    UserLoginReq item;
    item.account = account, item.passwd = "velmora123";
    int code = 0;
    IMSocket::user().login(item, [&](const SocketDataAgent& agent) { code = agent.code; });
    settle();
    ASSERT_EQ(code, OK);
  }

  // Returns all answers that the caller receives, including the report that the request has timed out.
  template <class Req, class Resp>
  std::vector<SocketDataAgent> heard(const Service::Operation<Req, Resp>& operation, const Req& item) {
    std::vector<SocketDataAgent> answers;
    operation(item, [&](const SocketDataAgent& agent) { answers.push_back(agent); });
    settle();
    Clock::instance().advance(item.timeOut);
    IMSocket::pollingTimeOut();
    return answers;
  }

  // First sends the request once and gets an answer that is cut off: the caller must receive no content from it. Then
  // sends the request again, and returns the answer, which must have this code.
  template <class Req, class Resp>
  Resp ask(const Service::Operation<Req, Resp>& operation, const std::type_identity_t<Req>& item = {}, int code = OK) {
    const QString cmd = operation.service->cmd(), name = cmd + '.' + operation.subCmd;
    SCOPED_TRACE(name.toStdString());
    world[name].next().say("\x0A\x05");
    const auto broken = heard(operation, item);
    EXPECT_EQ(broken.size(), 1u);
    EXPECT_FALSE(broken.at(0).content.has_value());
    EXPECT_EQ(broken.at(0).code, std::is_void_v<Resp>             ? OK
                                 : cmd == "vip" || cmd == "group" ? int(SocketErrorCode::FAILURE)
                                                                  : int(SocketErrorCode::SEND_DATA_TIMEOUT));
    const SocketDataAgent answer = heard(operation, item).at(0);
    EXPECT_EQ(answer.code, code);
    // A successful answer has an item, even if the item is an empty list.
    EXPECT_TRUE(code != OK || std::is_void_v<Resp> || answer.content.has_value());
    if constexpr (!std::is_void_v<Resp>) return answer.as<Resp>() ? *answer.as<Resp>() : Resp();
  }

  // Returns the body of the request in hex; "nothing" if none is sent.
  template <class Req, class Resp>
  std::string bytesOf(const Service::Operation<Req, Resp>& operation, const std::type_identity_t<Req>& item = {}) {
    if (!socket.getConnected()) connectNow();
    server.requests.clear();
    heard(operation, item);
    if (server.requests.empty()) return "nothing";
    return QByteArray::fromStdString(server.requests[0].protocol_content()).toHex(' ').toStdString();
  }

  // Returns the item that the caller receives if the server answers with this body; nullopt if it receives none.
  template <class Req, class Resp>
  std::optional<Resp> itemOf(const Service::Operation<Req, Resp>& operation, const char* hex, int code = OK) {
    if (!socket.getConnected()) connectNow();
    server.onRaw(operation.service->cmd(), operation.subCmd, [=](auto&, const auto&, std::string& body) {
      body = QByteArray::fromHex(hex).toStdString();
      return quint32(code);
    });
    const SocketDataAgent answer = heard(operation, Req()).at(0);
    EXPECT_EQ(answer.code, code);
    return answer.as<Resp>() ? std::optional(*answer.as<Resp>()) : std::nullopt;
  }
};

}  // namespace velmora

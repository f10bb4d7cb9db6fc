#pragma once

#include "imsocket/friend/IFriend.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/user/IUser.h"
#include "localserver/chat/ChatServer.h"
#include "transport_Line.h"
#include "user_Terminal.h"

namespace velmora {

// Base of the tests in which the app's IM client talks to the local server's services for users and chats. The
// simulated customers send nothing until a test makes them.
class Chat : public Line {
 protected:
  static constexpr int OK = SocketErrorCode::SUCCESS;

  ~Chat() override { Control::getInstance().uid = "0"; }

  template <class Client, class Operation, class Item>
  SocketDataAgent ask(Client& service, Operation operation, const Item& item) {
    std::optional<SocketDataAgent> answer;
    (service.*operation)(item, [&](const SocketDataAgent& agent) { answer = agent; }, {});
    EXPECT_TRUE(waitFor([&] { return answer.has_value(); }));
    return answer.value_or(SocketDataAgent());
  }
  void login(const QString& account) {
    ASSERT_TRUE(connectNow());
    UserLoginReq item;
    item.account = account, item.passwd = "velmora123";
    ASSERT_EQ(ask(IMSocket::user(), &IUser::login, item).code, OK);
  }
  // Logs another merchant in, with a client of their own.
  std::unique_ptr<Terminal> terminal(const char* account, int type = ClientType::CLIENT_TYPE_MOBILE) {
    auto terminal = std::make_unique<Terminal>(server.port(), type);
    proto::user::CUserLoginReq request;
    request.set_username(account), request.set_passwd("velmora123");
    EXPECT_EQ(terminal->ask("login", request).code(), quint32(OK));
    return terminal;
  }
  quint64 uidOf(const char* account) { return users.people.findAccount(account)->uid; }

  localserver::UserService& users = world.get<localserver::UserService>();
  localserver::WebServices& web = world.get<localserver::WebServices>();
  localserver::ChatServer& chat = world.get<localserver::ChatServer>();
};

}  // namespace velmora

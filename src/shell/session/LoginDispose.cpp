#include "shell/session/LoginDispose.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/user/IUser.h"
#include "model/Config.h"
#include "model/Settings.h"

namespace velmora {
namespace {

void sendLogin(const UserLoginData& data, DisposeCallback callback) {
  UserLoginReq request;
  request.timeOut = 2 * Config::LOGIN_TIME_OUT * 1000;  // the step ends sooner, and decides what follows
  request.account = data.account;
  request.passwd = data.password;
  request.clientVersion = data.clientVersion;
  request.pcMac = data.pcCode;
  request.deviceToken = data.deviceToken;
  request.sessionTimeOut = data.sessionTimeOut;
  request.state = data.isInvisibleLogin;
  IMSocket::user().login(request, [callback = std::move(callback)](const SocketDataAgent& agent) {
    callback(agent.code == SocketErrorCode::SUCCESS ? int(APIErrorCode::SUCCESS) : APIErrorCode::LOGIN_FAIL, agent);
  });
}

}  // namespace

void LoginDispose::login(const UserLoginData& data, DisposeCallback callback) {
  ICustomSocket& socket = IMSocket::socket();
  socket.init(data.clientType);
  // A connection may report several errors on its way down; the first is the answer.
  const auto waiting = std::make_shared<DisposeCallback>(std::move(callback));
  socket.connect({data.serverIp, data.serverPort, Settings::instance().imKeyPart},
                 [data, waiting](const SocketDataAgent& agent) {
                   auto answer = std::exchange(*waiting, nullptr);
                   if (!answer) return;
                   if (agent.code != SocketErrorCode::SUCCESS) return answer(APIErrorCode::CONNECT_FAIL, agent);
                   sendLogin(data, std::move(answer));
                 });
}

}  // namespace velmora
